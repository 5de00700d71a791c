#pragma once

// Makes the classes of the core and the engine known by their names.
void RegisterSdkClasses();
