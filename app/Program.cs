using System.Globalization;
using Kivo;
using Zorvik.Assets;
using Zorvik.Network;
using Zorvik.Race.Sandbox;

NativeMemory.ShareAmongThreads();

// Don't use the system's culture. LanguageManager applies the culture of the player's language later.
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
return args switch
{
    [AssetsBuilder.PieceArgument, var piece, var platform] => AssetsBuilder.BuildPiece(piece, platform),
    ["--make-content", var folder, var system] => Game.MakeContent(folder, system),
    ["--check", var folder] when OperatingSystem.IsLinux() => SelfCheck.Run(folder),
    [.. var others, "--join", var invitation] when ServerInvitation.TryParse(invitation, out ServerInvitation? server) => Play(
        others,
        server
    ),
    _ when args.Contains("--join") => ExplainJoining(),
    _ => Play(args, server: null),
};

static int Play(string[] args, ServerInvitation? server)
{
    if (!args.All(static arg => arg is "--full-screen" or "--web-server" or "--no-server" or "--host" or "--sandbox"))
        return Explain();
    // Release builds don't log to a terminal, so that the host's invitation stays in sight.
    Log.ToConsole = Device.IsDebugBuild || Console.IsOutputRedirected;
    bool hasOwnConsole = OwnConsole.IsOwnConsole;
    AppDomain.CurrentDomain.UnhandledException += (_, crash) => ReportCrash((Exception)crash.ExceptionObject, hasOwnConsole);
    try
    {
        var options = new GameOptions { HasWindow = true, FullScreen = args.Contains("--full-screen") ? true : null };
        if (server is not null)
            Game.Join(options, server);
        else
            Game.Start(options, ChooseServicePlace(args));
        if (args.Contains("--sandbox"))
            SandboxStarter.Prepare();
    }
    // For example, the player's folder may not be writable.
    catch (Exception error) when (error is InvalidOperationException or IOException or UnauthorizedAccessException)
    {
        Log.Exception(error);
        NativeMessage.Show(error.Message);
        return 1;
    }
    // A host needs the console for the invitation.
    if (!args.Contains("--host"))
        OwnConsole.Close();
    GameLoop.Run();
    GameLoop.Stop();
    return 0;
}

static void ReportCrash(Exception error, bool hasOwnConsole)
{
    Log.Exception(error);
    // With a terminal, the runtime prints the exception there.
    if (!hasOwnConsole)
        return;
    Exception cause = error.GetBaseException();
    string more = Log.FilePath is { } file ? $"\n\nYou'll find details in {file}" : "";
    NativeMessage.Show($"Kivo Racing has crashed.\n\n{cause.GetType().Name}: {cause.Message}{more}");
}

static ServicePlace ChooseServicePlace(string[] args)
{
    if (args.Contains("--no-server"))
        return ServicePlace.None;
    if (args.Contains("--host"))
        return ServicePlace.Open;
    return args.Contains("--web-server") ? ServicePlace.WebServer : ServicePlace.InProcess;
}

static int ExplainJoining()
{
    const string explanation =
        "The invitation after --join is incomplete. Copy the whole line again: --join ADDRESS:PORT/32 LETTERS AND DIGITS";
    // The game's own console closes before anyone can read it.
    if (OwnConsole.IsOwnConsole)
        NativeMessage.Show(explanation);
    else
        Console.WriteLine(explanation);
    return 2;
}

static int Explain()
{
    Console.WriteLine(
        """
        --full-screen     runs in full screen instead of a window
        --host            lets friends join: prints an invitation for them. From outside your network, the router has to let the port through
        --join ADDRESS    joins the host who sent you the invitation, with a separate account there. Has to come last
        --web-server      puts a real web server on this machine between the game and its services
        --no-server       starts without services, as if there were no network
        --sandbox         for developers: lets AI drivers race on every circuit and writes tables of their times to the game's folder
        --make-content FOLDER SYSTEM    generates circuits, cars and sounds for a packed game, such as win-x64
        --check FOLDER    plays automatically, saves pictures to the folder and reports whether everything worked. Needs Linux
        """
    );
    return 2;
}
