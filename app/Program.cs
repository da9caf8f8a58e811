using Kivo;

return args switch
{
    ["--check", var folder] => SelfCheck.Run(folder),
    _ when args.All(arg => arg is "--full-screen" or "--web-server") => Play(args.Contains("--full-screen"), args.Contains("--web-server")),
    _ => Explain(),
};

static int Play(bool fullScreen, bool overWebServer)
{
    try
    {
        Game.Start(new GameOptions { HasWindow = true, FullScreen = fullScreen }, overWebServer);
    }
    catch (InvalidOperationException error)
    {
        Console.Error.WriteLine(error.Message);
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
        --check FOLDER    plays by itself, keeps pictures in the folder and tells whether all went well
        """);
    return 2;
}
