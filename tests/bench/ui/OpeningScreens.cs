/*
 * Loads four screens from their bundles and measures how long a fresh copy of each takes to open,
 * then what a frame allocates while it's open. Measure first builds the assets and sets up the
 * managers and the database, because the screens are created against them. The local function Open
 * does the timed work and shares the variable for the current copy with the loop.
 */
using Database;
using Zorvik.Assets;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Benchmarks;

/// <summary>Measures reopening a screen, and a frame with the screen open.</summary>
public sealed class OpeningScreens : IMeasurement
{
    private static readonly string[] _screens =
    [
        BundlePaths.PauseMenu,
        BundlePaths.MessageBoard,
        "GUI/Templates/Common/Controls/ControlsMenuDesktop",
        UIHeaderMenu.SocialMenuPath,
    ];

    public IEnumerable<Figure> Measure()
    {
        AssetsBuilder.Build(Device.ReadOnlyFolder);
        var managers = new SceneObject("Managers");
        StartData.AddManagers(managers);
        DatabaseManager texts = managers.GetComponent<DatabaseManager>()!;
        texts._database = global::Database.Database._Deserialize(
            File.ReadAllBytes(Path.Combine(Device.ReadOnlyFolder, "Configs", "Database", "Database.db")),
            texts.Catalogs
        )!;
        // The pause menu needs a game manager. Without contexts, the manager doesn't start the game.
        new SceneObject("Game").AddComponent<GameManager>()._gameContexts.Clear();
        Canvas canvas = UiKit.Screen();
        foreach (string screen in _screens)
        {
            // The bundle and the object in it are looked up in lower case, while the figure's name
            // keeps the capitals of the list.
            string path = screen.ToLowerInvariant();
            string name = Path.GetFileName(screen);
            ContentBundle bundle = ContentBundle.Open(Path.Combine(Device.ReadOnlyFolder, ContentPaths.Bundles, path))!;
            SceneObject template = bundle.Load<SceneObject>(Path.GetFileName(path))!;
            // Open replaces this copy on each call, so one copy remains after the timing. The
            // allocation figure needs it, and it's destroyed before the next screen.
            SceneObject? open = null;
            yield return new Figure($"open {name}", Measuring.Milliseconds(Open, 20), "ms");
            yield return new Figure("allocated by a frame with it", Measuring.AllocatedBytes(static () => GameLoop.Step()), "bytes");
            EngineObject.DestroyNow(open);

            void Open()
            {
                EngineObject.DestroyNow(open);
                open = EngineObject.Clone(template, canvas.Transform);
                // A screen may implement either interface, so the one it lacks is skipped.
                open.GetComponent<IMenu>()?.Show();
                open.GetComponent<ISubMenu>()?.Show(null);
                UiUpdate.Run();
            }
        }
    }
}
