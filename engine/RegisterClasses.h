#pragma once

// Makes the engine's classes known by name. Content can be read after this.
void RegisterEngineClasses();
