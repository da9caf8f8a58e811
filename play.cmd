@echo off
rem Builds the game and runs it. Arguments are passed to the game: play --help
setlocal
cd /d "%~dp0"
if not exist app\Kivo.csproj (
    echo The game's other files are missing. Unpack the whole zip, or copy the folder from the network to this computer, and start it there.
    pause
    exit /b 1
)
set DOTNET_NOLOGO=1
set DOTNET_CLI_TELEMETRY_OPTOUT=1
dotnet --version > nul 2>&1
if not %errorlevel% == 0 (
    echo Missing: the .NET 10 SDK. Get it from https://dotnet.microsoft.com/download/dotnet/10.0
    echo Installed so far:
    dotnet --list-sdks 2> nul || echo none
    pause
    exit /b 1
)
if exist .build\bin\Kivo (echo Starting the game. After an update, this takes a few minutes.) else echo The first start downloads libraries, builds the game, and generates circuits, cars and sounds. This takes a few minutes.
rem Unlike ./play, this doesn't compile ahead of time: that replaces files, which Windows refuses while another game is running.
dotnet build app -c Release -v q --nologo -clp:ErrorsOnly
if not %errorlevel% == 0 (
    echo The game could not be built. If it is running, close it first, because Windows can't replace files in use.
    pause
    exit /b 1
)
rem After a double click the game gets its own console, which closes when its window opens. With arguments, its output stays in this console.
if "%~1" == "" (start "Kivo Racing" .build\bin\Kivo\release\Kivo.exe) else .build\bin\Kivo\release\Kivo.exe %*
