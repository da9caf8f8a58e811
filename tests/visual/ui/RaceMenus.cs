/*
 * Opens the menus that belong to a race: pause, countdown, rewind, settings and terms, and also
 * the loading of the first duels and the choice of parts. The menus are cloned from shipped
 * templates and then brought into the wanted state through their own methods. Settings and terms
 * are reached through the pause menu, so it has to be shown first. The loading of the first duels
 * builds on RaceLoadingScreen instead.
 */
using Zorvik.Assets.Screens;
using Zorvik.Assets.Series;
using Zorvik.Assets.Startup;
using Zorvik.Common;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Visual;

internal sealed class PauseScreen : GameScreen
{
    public override string Shows => "the pause menu of a race";

    protected override void Show() =>
        EngineObject
            .Clone(LoadShipped<SceneObject>("gui/templates/common/pause/pausemenubundle"), Place)
            .GetComponent<UIPauseMenu>()!
            .Show();
}

internal sealed class ResumeCountdown : GameScreen
{
    public override string Shows => "the countdown after a pause, for a player who held both pedals and tilted the device";

    protected override void Show()
    {
        // The pause menu is cloned only because it holds the template of the countdown, and it
        // isn't shown.
        EngineObject.Clone(LoadShipped<SceneObject>("gui/templates/common/pause/pausemenubundle"), Place);
        // The search includes inactive objects, so it finds the menu even when it is hidden.
        UIResumeLogic countdown = EngineObject.Clone(
            Scenes.FindComponent<UIPauseMenu>(includeInactive: true)!._resumeLogicTemplate!,
            Place
        );
        // The long duration keeps the countdown from running out while the screen is up. It is set
        // before the start, as is the input state.
        countdown._countDownDuration = 1000f;
        countdown.SetInputState(new UIResumeLogic.InputState(true, true, true, 12f));
        countdown.StartCountdown(showSteeringHelper: true);
    }
}

internal sealed class RewindPanel : GameScreen
{
    public override string Shows => "the panel for rewinding a race";

    protected override void Show()
    {
        // The rewind component is created before the panel that works with it.
        new SceneObject("Rewind").AddComponent<Race.Rewind>();
        UIRewind panel = EngineObject
            .Clone(LoadShipped<SceneObject>("gui/templates/common/rewind/rewindmenubundle"), Place)
            .GetComponent<UIRewind>()!;
        // Comes before the two buttons are switched, so that the choice between them stands.
        panel.EnableChildren(true);
        // Show the panel as with mouse input.
        panel._defaultButton.SceneObject.SetActive(false);
        panel._panelRewindButton.SceneObject.SetActive(true);
        panel._rewindCounter!.Text = "x3";
        // Each of these texts has its own placeholder for the price, so each needs the
        // replacement.
        foreach (LocalizedRichText text in panel._driveOnTexts)
            text.AddReplacementString("%%price%%", FormatHelper.FormatPrice(Consumable.KivoTicket, 1f, setFreeTextifEmpty: true));
        VehicleManager.Instance.RewindCoefficient = 0.6f;
    }
}

internal sealed class SettingsScreen : GameScreen
{
    public override string Shows => "the settings in the pause menu";

    protected override void Show()
    {
        SceneObject pause = EngineObject.Clone(LoadShipped<SceneObject>("gui/templates/common/pause/pausemenubundle"), Place);
        pause.GetComponent<UIPauseMenu>()!.Show();
        pause.GetComponent<UIPauseMenu>()!.ShowGameParametersMenu();
        // This search doesn't ask for inactive objects, so the settings have to be open by now.
        AudioPanel audio = Scenes.FindComponent<AudioPanel>()!;
        // One slider stands in the middle and the other at zero, which shows both looks at once.
        audio.SoundSlider.Value = 0.5f;
        audio.UISoundSlider.Value = 0f;
    }
}

internal sealed class LegalTextsToRead : GameScreen
{
    public override string Shows => "the terms of use in the pause menu";

    protected override void Show()
    {
        SceneObject pause = EngineObject.Clone(LoadShipped<SceneObject>("gui/templates/common/pause/pausemenubundle"), Place);
        pause.GetComponent<UIPauseMenu>()!.Show();
        pause.GetComponent<UIPauseMenu>()!.ShowGameParametersMenu();
        // The help panel is looked up only after the settings menu has been opened, for the same
        // reason as the audio panel in SettingsScreen.
        Scenes.FindComponent<HelpPanel>()!.ReadTerms();
    }
}

internal sealed class LessonLoading : RaceLoadingScreen
{
    public override string Shows => "the loading screen of a new player's first duels";

    protected override void Show()
    {
        // Changes the ranking of the current profile, so it has to happen before the loading
        // screen is built.
        var player = KivoPlayerProfile.Current!;
        player.Ranking.SetFromJSON(Describe("Newcomer", 0, 1f, 23522, 1, 27527, "FR", league: 9));
        // Reads the third onboarding race from the game settings, so the screen follows a change
        // there. Unlike DuelLoading, this sets up no match maker and no rival.
        int race = Database
            .DatabaseManager.Instance.GetCatalog<KivoGameSettingsCatalog>()!
            .Description!.KivoOnBoardingSettings._onBoardingRacesSettings[2]
            .RaceUID;
        ShowLoading(DunvikGameModes.Duel, RaceLoading.Duel, race, SegmentType.RaceStart);
    }
}

internal sealed class DeckChoosing : GameScreen
{
    public override string Shows => "the choice of parts while a duel loads";

    protected override void Show()
    {
        RnDTransitionDeckSelector selector = DeckChoice.Add(Place.GetComponentInParent<Canvas>()!);
        var duel = new SceneObject("Duel").AddComponent<DuelRaceMode>();
        // The operation is assigned before the selector is told about the duel, and executed only
        // after that, so the selector is in place when the choice begins.
        duel.DeckSelectionOperation = new DeckSelectionAsyncOperation(12f);
        selector.OnPrestartQueued(duel, new QueuedAsyncOperations());
        duel.DeckSelectionOperation.Execute();
    }
}
