using Zorvik.Assets;
using Zorvik.Network;
using Zorvik.Servers;

namespace Kivo;

/// <summary>Where the game's services run.</summary>
internal enum ServicePlace
{
    InTheGame,

    /// <summary>Behind a real web server on this machine.</summary>
    WebServer,

    /// <summary>Nothing answers, as without a network.</summary>
    Nowhere,
}

/// <summary>Puts the game together: its content, its window, its services, its first scene.</summary>
internal static class Game
{
    public static void Start(GameOptions options, ServicePlace services = ServicePlace.InTheGame)
    {
        BuildReport content = AssetsBuilder.Build(Device.ReadOnlyFolder);
        if (content.Built.Count > 0) Log.Info($"Made {content.Built.Count} pieces of content in {content.Duration.TotalSeconds:0.0} s");
        GameLoop.Start(options);
        if (services != ServicePlace.Nowhere) StartServices(services);
        Scenes.Load(SceneNames.PreStart);
    }

    /// <summary>They end with the game.</summary>
    public static void StartServices(ServicePlace place)
    {
        ServiceHost host = GameServices.CreateHost(Path.Combine(Device.PersistentFolder, "servers"), GameRules.Read(Device.ReadOnlyFolder));
        host.Failed += (_, error) => Log.Exception(error);
        var services = new GameServices(host, WebTransfer.CreateNetwork(), place == ServicePlace.WebServer);
        (WebTransfer.DefaultHandler, BackendRTComponent.Gate) = (services.Handler, services.Duels);
        GameLoop.Ended += End;

        void End()
        {
            GameLoop.Ended -= End;
            (WebTransfer.DefaultHandler, BackendRTComponent.Gate) = (WebTransfer.CreateNetwork(), null);
            services.Dispose();
        }
    }
}
