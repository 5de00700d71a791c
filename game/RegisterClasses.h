#pragma once

void RegisterGameClasses();
