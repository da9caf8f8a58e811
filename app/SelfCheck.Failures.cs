using Transitions;
using Zorvik.Assets;
using Zorvik.Graphics;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;
using static GameManager;

namespace Kivo;

// Checks that failures during the start are explained in a dialog, and that the buttons of the dialog work.
internal static partial class SelfCheck
{
    private const string Site = "https://www.example.com";

    private static void CheckFailedStarts()
    {
        InterceptLinks();
        Fail(
            "without a server the game shows a dialog, and continues when there is one",
            () =>
            {
                Start("data", ServicePlace.None);
                SaveDialogScreenshot("no-server");
                Game.StartServices(ServicePlace.InProcess);
                Press(Scenes.FindComponent<UIMessageBoard>()!.SceneObject);
                AwaitMode(DunvikGameModes.MainMenu);
            },
            "[GSRootServerSettings]",
            "[KivoNetworkManager]",
            "[DownloadableDataVersioning]"
        );
        Fail("a dialog explains maintenance", () =>
            CheckRefusedStart("maintenance", $$"""[{ "c": "live", "s": 1, "acv": ["{{Release.Version}}"] }]""")
        );
        Fail("a dialog explains that the server is down", () =>
            CheckRefusedStart("server-down", $$"""[{ "c": "live", "s": 3, "acv": ["{{Release.Version}}"] }]""")
        );
        Fail(
            "an old version leads to the download page",
            () =>
            {
                ChangeServers("""[{ "c": "live", "s": 0, "acv": ["99.0.0"] }]""");
                Start("data");
                SaveDialogScreenshot("old-version");
                EnterAddresses();
                PressForPage("COMMON_CONFIRM", $"{Site}/download");
            },
            "[GSRootServerSettings]"
        );
        ChangeServers("[]");
        Fail(
            "a machine that is too slow shows a dialog with links",
            () =>
            {
                Start("data");
                Await("the quality manager", () => GraphicsQualityManager.HasInstance);
                GraphicsQualityManager.Instance.SetGraphicsMode(GraphicsQualityMode.Obsolete);
                SaveDialogScreenshot("weak-machine");
                EnterAddresses();
                PressForPage("COMMON_INFORMATIONS", $"{Site}/devices");
                PressForPage("COMMON_CONTACT", "mailto:support@example.com?subject=Obsolete");
            },
            "[KivoInitializerGameContext] Obsolete hardware",
            "[GraphicsQualityManager]"
        );
        Fail(
            "damaged game data is detected and repaired",
            () =>
            {
                // Start as a new player, because an existing player's folder contains an intact copy of the data.
                Start("new-player");
                string database = Path.Combine(Device.ReadOnlyFolder, "Configs", "Database", "Database.db");
                byte[] content = File.ReadAllBytes(database);
                // Replace the file instead of changing it, because the machine's content store links to the same file.
                SafeFile.Write(database, content[..(content.Length / 2)]);
                try
                {
                    SaveDialogScreenshot("damaged-data");
                    PressToQuit();
                    // The next start repairs the content.
                    Start("new-player");
                    AwaitMode(DunvikGameModes.EULA);
                }
                finally
                {
                    SafeFile.Write(database, content);
                }
            },
            "[DatabaseManager]",
            "[Database]"
        );
        Try("a full disk shows a warning, and the game continues when there is space", () =>
        {
            // Writing to this file fails as if the disk were full.
            File.CreateSymbolicLink(Path.Combine(_folder, "data", "probe.tmp"), "/dev/full");
            Start("data");
            Await("the warning", () => Scenes.FindObject("No room") is not null);
            SaveScreenshot("disk-full");
            Press(Scenes.FindObject("No room")!);
            Await("the splash", () => Scenes.FindObject("Title") is not null);
        });
        End();
    }

    /// <summary>Runs a step that shows an error to the player, which is also logged.</summary>
    private static void Fail(string step, Action action, params string[] complaints) =>
        Try(step, action, ["[KivoErrorGameContext]", .. complaints]);

    /// <summary>Checks a dialog that ends the game.</summary>
    private static void CheckRefusedStart(string name, string servers)
    {
        ChangeServers(servers);
        Start("data");
        SaveDialogScreenshot(name);
        PressToQuit();
    }

    private static void ChangeServers(string list) => File.WriteAllText(Path.Combine(_folder, "data", "servers", "directory.json"), list);

    private static void SaveDialogScreenshot(string name)
    {
        Await("a dialog", () => Scenes.FindComponent<UIMessageBoard>() is { } board && board.IsEnabled());
        RunFor(0.5);
        SaveScreenshot(name);
    }

    /// <summary>Sets the addresses of the game's web pages and support.</summary>
    private static void EnterAddresses()
    {
        ExternalLinksSettings links = Resources.Load<ExternalLinksSettings>(ExternalLinksHelper.ExternalLinksSettingsPath)!;
        links.GamePageUrl = $"{Site}/download";
        links.CompatibleDevicesUrl = $"{Site}/devices";
        links.SupportOldDeviceEmail = "support@example.com";
    }

    /// <summary>Presses a button that opens a web page or mail, and checks that the dialog stays open.</summary>
    private static void PressForPage(string button, string address)
    {
        string opened = Path.Combine(_folder, "opened");
        File.Delete(opened);
        Press(button);
        Await(address, () => File.Exists(opened) && File.ReadAllText(opened).StartsWith(address, StringComparison.Ordinal), seconds: 5.0);
        RunFor(0.3);
        if (!Scenes.FindComponent<UIMessageBoard>()!.IsEnabled())
            throw new InvalidOperationException("The dialog has closed");
    }

    /// <summary>Replaces the program with which the system opens web pages and mails.</summary>
    private static void InterceptLinks()
    {
        string folder = Directory.CreateDirectory(Path.Combine(_folder, "bin")).FullName;
        string program = Path.Combine(folder, "xdg-open");
        File.WriteAllText(program, $"#!/bin/sh\nprintf %s \"$1\" > '{Path.GetFullPath(_folder)}/opened'\n");
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(program, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        Environment.SetEnvironmentVariable("PATH", $"{folder}:{Environment.GetEnvironmentVariable("PATH")}");
    }

    private static void PressToQuit()
    {
        Press(Scenes.FindComponent<UIMessageBoard>()!.SceneObject);
        Await("the end of the game", () => GameLoop.IsQuitting, seconds: 5.0);
    }
}
