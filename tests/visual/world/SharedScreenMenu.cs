using System.Collections;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Brenik.UI;
using Zorvik.Common;
using Zorvik.Localization;
using static GameManager;
using Component = Engine.Component;

namespace Zorvik.Visual.World;

/// <summary>The menus in which two to four players prepare a race. A screenshot shows the last panel.</summary>
public sealed class SharedScreenMenu : VisualScene
{
    private static readonly string? _folder = Environment.GetEnvironmentVariable("MENU_PICTURES");
    private static readonly string[] _languages = (Environment.GetEnvironmentVariable("MENU_LANGUAGES") ?? "eng").Split(' ');
    private static readonly int _players = int.Parse(
        Environment.GetEnvironmentVariable("PLAYERS") ?? "4",
        System.Globalization.CultureInfo.InvariantCulture
    );
    private static readonly bool _endsWithCars = Environment.GetEnvironmentVariable("MENU_LAST") == "cars";
    private static bool _isDone;

    public override string Shows => "the menu for players on one screen, panel by panel";
    public override string Variables =>
        """
            PLAYERS=2: number of players
            MENU_LAST=cars: stops at the choice of cars
            MENU_PICTURES=FOLDER: saves a screenshot of each panel there
            MENU_LANGUAGES="eng ger": languages of the screenshots
            """;
    public override bool NeedsContent => true;
    public override float ScreenshotTime => _isDone ? 0f : float.MaxValue;

    public override void Build()
    {
        WholeGame.Start();
        var guide = new SceneObject("Guide");
        EngineObject.KeepAcrossScenes(guide);
        guide.AddComponent<Guide>();
    }

    private sealed class Guide : Component
    {
        private static UIMainMenu Menu => Scenes.FindComponent<UIMainMenu>(includeInactive: true)!;

        protected override void OnFirstFrame() => StartRoutine(Walk());

        private IEnumerator Walk()
        {
            // Draw the scene only for the screenshots, because four cars and the garage take long to draw without a graphics card.
            Camera.IsScreenCovered = SceneRunner.IsSavingScreenshots;
            while (!WholeGame.IsOpen<Zorvik.Common.MainMenu.MainMenu>())
                yield return null;
            for (int pad = 1; pad < _players; pad++)
                InputDriver.PlugIn(pad);
            yield return new WaitSeconds(1f);
            foreach (string language in _languages)
            {
                yield return WalkToTheCars(language);
                if (!_endsWithCars)
                {
                    yield return WalkToTheRaces(language);
                    yield return WalkThroughAChampionship(language);
                }
                if (language != _languages[^1])
                    Menu.Close();
            }
            Camera.IsScreenCovered = false;
            yield return null;
            yield return null;
            _isDone = true;
        }

        private static IEnumerator WalkToTheCars(string language)
        {
            LanguageManager.Instance.ChangeLanguage(language, save: false);
            Scenes.FindComponent<Zorvik.Kivo.MainMenu.UI.UIMainMenu>()!.OpenPage(Zorvik.Kivo.MainMenu.UI.MainMenuPage.Single);
            yield return SavePageScreenshot("single", language);
            Menu.Open();
            yield return SavePageScreenshot("main", language);
            Panel<MainMenuMainPanel>().OnLocalMultiplayerButtonPressed();
            foreach (PlayersDeviceItem device in Menu.GetComponentsInChildren<PlayersDeviceItem>())
                device.Join(false);
            yield return SavePageScreenshot("devices", language);
            foreach (PlayersDeviceItem device in Menu.GetComponentsInChildren<PlayersDeviceItem>())
                device.Join(true);
            yield return SavePageScreenshot("players", language);
            Panel<MainMenuPlayersPanel>().Continue();
            yield return SavePageScreenshot("kinds", language);
            Panel<MainMenuLocalMultiplayerPanel>().OnArcadeButtonPressed();
            yield return new WaitSeconds(6f);
            yield return SavePageScreenshot("cars", language);
            IReadOnlyList<UIMultiDeviceVehicleSelectorItem> cars = Panel<MainMenuSelectCarPanel>().VehicleSelectors;
            cars[0].OnControlsPressed();
            cars[1].OnValidatePressed();
            cars[^1].VehicleSelector.OnScrollRightButtonPressed();
            yield return new WaitSeconds(3f);
            yield return SavePageScreenshot("cars-later", language);
        }

        private static IEnumerator WalkToTheRaces(string language)
        {
            foreach (UIMultiDeviceVehicleSelectorItem car in Panel<MainMenuSelectCarPanel>().VehicleSelectors.ToArray())
                car.SetMenuState(UIMultiDeviceVehicleSelectorItem.MenuState.Validated, force: false);
            yield return SavePageScreenshot("races", language);
            Panel<MainMenuSelectRacePanel>()._arcadePanel.CurrentItem!.OnItemPressed();
            yield return SavePageScreenshot("settings", language);
        }

        private static IEnumerator WalkThroughAChampionship(string language)
        {
            MainMenuData data = Zorvik.Common.MainMenu.MainMenu.Current!.MainMenuData!;
            data.RunningChampionship = MapElementCatalog.Current!.LocalMultiplayerConfiguration.ChampionshipConfigurations[0];
            data.ChampionshipRankings =
            [
                .. data.MakePlayerVehicles()
                    .Select(
                        static (player, i) =>
                            new MainMenuData.ChampionshipRanking(player.VehicleProfile, $"Player {i + 1}", true) { _points = 20 - i * 6 }
                    ),
            ];
            data.ChampionshipRacesDone = 1;
            Menu.PopPanel();
            Menu.CurrentMultiplayerCategory = UIMainMenu.MultiplayerCategory.Championship;
            Menu.ShowMenuPanel(Menu.CurrentPanel);
            yield return SavePageScreenshot("championships", language);
            Menu.ShowMenuPanel(Menu._podiumPanel);
            yield return new WaitSeconds(1f);
            yield return SavePageScreenshot("podium", language);
            Menu.PopMenuPanelToInitialPanel();
            yield return SavePageScreenshot("waiting", language);
        }

        private static T Panel<T>()
            where T : Zorvik.Brenik.UI.MainMenuPanel => (T)Menu.CurrentPanel!;

        private static IEnumerator SavePageScreenshot(string name, string language)
        {
            yield return new WaitSeconds(1f);
            if (_folder is null)
                yield break;
            Camera.IsScreenCovered = false;
            yield return null;
            yield return null;
            yield return WaitEndOfFrame.Instance;
            File.WriteAllBytes(Path.Combine(_folder, $"{name}-{language}.png"), Screen.Capture().EncodePng());
            Camera.IsScreenCovered = SceneRunner.IsSavingScreenshots;
        }
    }
}
