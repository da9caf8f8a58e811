using Zorvik.Assets;

namespace Kivo;

/// <summary>Puts the game together: its content, its window, its first scene.</summary>
internal static class Game
{
    private const string FirstScene = "Opening";

    public static void Start(GameOptions options)
    {
        BuildReport content = AssetsBuilder.Build(Device.ReadOnlyFolder);
        if (content.Built.Count > 0) Log.Info($"Made {content.Built.Count} pieces of content in {content.Duration.TotalSeconds:0.0} s");
        GameLoop.Start(options);
        Scenes.Load(FirstScene);
    }
}
