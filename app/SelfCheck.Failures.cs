using Transitions;
using Zorvik.UI;
using static GameManager;

namespace Kivo;

// What may go wrong between the splash and the wheel: each time a dialog says so, and its way out works.
internal static partial class SelfCheck
{
    private static void FailToStart()
    {
        Fail("without a server it asks, and goes on when there is one", () =>
        {
            Start("data", ServicePlace.Nowhere);
            KeepDialog("no-server");
            Game.StartServices(ServicePlace.InTheGame);
            Press(Scenes.FindComponent<UIMessageBoard>()!.SceneObject);
            AwaitMode(DunvikGameModes.MainMenu);
        }, "[GSRootServerSettings]", "[KivoNetworkManager]", "[GameManager] Cannot Start Game");
        Fail("maintenance is explained", () => Refuse("maintenance", """[{ "c": "live", "s": 1, "acv": ["1.0.0"] }]"""));
        Fail("a server that is down is explained", () => Refuse("server-down", """[{ "c": "live", "s": 3, "acv": ["1.0.0"] }]"""));
        Fail("an old version must be renewed", () =>
        {
            ChangeServers("""[{ "c": "live", "s": 0, "acv": ["1.1.0"] }]""");
            Start("data");
            KeepDialog("old-version");
        }, "[GSRootServerSettings]");
        ChangeServers("[]");
        Fail("damaged game data are noticed", () =>
        {
            // Who has played before has a copy to go on with.
            Start("new-player");
            string database = Path.Combine(Device.ReadOnlyFolder, "Configs", "Database", "Database.db");
            byte[] content = File.ReadAllBytes(database);
            File.WriteAllBytes(database, content[..(content.Length / 2)]);
            try
            {
                KeepDialog("damaged-data");
                PressToQuit();
            }
            finally
            {
                File.WriteAllBytes(database, content);
            }
        }, "[DatabaseManager]", "[Database]");
        Try("a full disk is noticed, and the game goes on when there is room", () =>
        {
            // Whatever is written there finds no room.
            File.CreateSymbolicLink(Path.Combine(_folder, "data", "probe.tmp"), "/dev/full");
            Start("data");
            Await("the warning", () => Scenes.FindObject("No room") is not null);
            Keep("disk-full");
            Press(Scenes.FindObject("No room")!);
            Await("the splash", () => Scenes.FindObject("Title") is not null);
        });
        End();
    }

    /// <summary>What is told to the player is logged as an error too.</summary>
    private static void Fail(string step, Action action, params string[] complaints) =>
        Try(step, action, ["[KivoErrorGameContext]", .. complaints]);

    /// <summary>The dialog that ends the game.</summary>
    private static void Refuse(string name, string servers)
    {
        ChangeServers(servers);
        Start("data");
        KeepDialog(name);
        PressToQuit();
    }

    private static void ChangeServers(string list) => File.WriteAllText(Path.Combine(_folder, "data", "servers", "directory.json"), list);

    private static void KeepDialog(string name)
    {
        Await("a dialog", () => Scenes.FindComponent<UIMessageBoard>() is { } board && board.IsEnabled());
        RunFor(0.5);
        Keep(name);
    }

    private static void PressToQuit()
    {
        Press(Scenes.FindComponent<UIMessageBoard>()!.SceneObject);
        Await("the end of the game", () => GameLoop.IsQuitting, seconds: 5.0);
    }
}
