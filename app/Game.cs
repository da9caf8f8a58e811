using Zorvik.Assets;
using Zorvik.Servers;

namespace Kivo;

/// <summary>Puts the game together: its content, its window, its first scene.</summary>
internal static class Game
{
    private const string FirstScene = "PreStart";

    /// <param name="overWebServer">The game's services answer through a real web server on this machine.</param>
    public static void Start(GameOptions options, bool overWebServer = false)
    {
        BuildReport content = AssetsBuilder.Build(Device.ReadOnlyFolder);
        if (content.Built.Count > 0) Log.Info($"Made {content.Built.Count} pieces of content in {content.Duration.TotalSeconds:0.0} s");
        GameLoop.Start(options);
        ServiceHost host = GameServices.CreateHost(Path.Combine(Device.PersistentFolder, "servers"));
        host.Failed += (_, error) => Log.Exception(error);
        var services = new GameServices(host, WebTransfer.CreateNetwork(), overWebServer);
        WebTransfer.DefaultHandler = services.Handler;
        GameLoop.Ended += End;
        Scenes.Load(FirstScene);

        void End()
        {
            GameLoop.Ended -= End;
            services.Dispose();
        }
    }
}
