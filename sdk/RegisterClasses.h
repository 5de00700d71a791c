#pragma once

// Makes the core's classes known by their names.
void RegisterSdkClasses();
