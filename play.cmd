@echo off
rem Builds the game if something has changed, and starts it.
powershell -NoProfile -ExecutionPolicy Bypass -File "%~dp0tools\windows.ps1" play %*
