using Kivo;

return args switch
{
    ["--check", var folder] => SelfCheck.Run(folder),
    [] or ["--full-screen"] => Play(fullScreen: args.Length > 0),
    _ => Explain(),
};

static int Play(bool fullScreen)
{
    try
    {
        Game.Start(new GameOptions { HasWindow = true, FullScreen = fullScreen });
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
        --check FOLDER    plays by itself, keeps pictures in the folder and tells whether all went well
        """);
    return 2;
}
