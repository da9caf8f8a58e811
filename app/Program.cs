using Kivo;

return args switch
{
    ["--check", var folder] => SelfCheck.Run(folder),
    _ when args.All(arg => arg is "--full-screen" or "--web-server" or "--no-server") => Play(args),
    _ => Explain(),
};

static int Play(string[] args)
{
    try
    {
        Game.Start(new GameOptions { HasWindow = true, FullScreen = args.Contains("--full-screen") ? true : null },
            args.Contains("--no-server") ? ServicePlace.Nowhere
            : args.Contains("--web-server") ? ServicePlace.WebServer : ServicePlace.InTheGame);
    }
    catch (InvalidOperationException error)
    {
        NativeMessage.Show(error.Message);
        return 1;
    }
    GameLoop.Run();
    GameLoop.Stop();
    return 0;
}

static int Explain()
{
    Console.WriteLine("""
        --full-screen     fills the screen instead of opening a window
        --web-server      puts a real web server on this machine between the game and its services
        --no-server       starts without services, as if there were no network
        --check FOLDER    plays by itself, keeps pictures in the folder and tells whether all went well
        """);
    return 2;
}
