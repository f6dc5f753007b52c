@echo off
rem Builds the game if something has changed, and starts it.
cd /d "%~dp0"
set program=artifacts\velmoria
powershell -NoProfile -Command "$built = Get-Item %program%\built -ErrorAction Ignore; if (-not $built -or (Get-ChildItem src, content, tools\content, *.props -Recurse -File | Where-Object { $_.FullName -notmatch '\\(bin|obj)\\' -and $_.LastWriteTime -gt $built.LastWriteTime })) { exit 1 }"
if not errorlevel 1 goto start
echo Building the game. The first time takes a minute or two.
if not exist %program% mkdir %program%
echo built >%program%\built.next
rem Compiled ahead it starts sooner. That needs a package which not every machine gets.
dotnet publish src\desktop -c Release -o %program% -p:PublishReadyToRun=true --nologo -v q >nul || dotnet publish src\desktop -c Release -o %program% --nologo -v q || exit /b 1
move /y %program%\built.next %program%\built >nul
:start
dotnet %program%\velmoria.dll %*
