#pragma once

// Makes all classes known by their names, those of the core and the engine too.
void RegisterGameClasses();
