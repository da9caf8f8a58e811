using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Research;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Player.Ads;
using Zorvik.Kivo.Race.UI;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

// The page with both drivers' results and the player's progress.
internal sealed partial class DuelResultScreen
{
    private const float RowHeight = 64f;
    private const float FirstSector = 390f;
    private const float SectorWidth = 168f;
    private const float TableTop = -340f;

    private static DuelEndRaceResultsPanel AddResults(DuelEndRacePanel panel, KivoRaceModeUI display)
    {
        UiRect root = Side(panel, "Results");
        var results = root.SceneObject.AddComponent<DuelEndRaceResultsPanel>();
        panel._resultsPanel = results;
        UiKit.Fit(UiKit.Text(root, UiStyle.WindowTitle, "")).At(UiAnchor.TopLeft, Left, -48f, Width, 76f).SceneObject.Name = "Title";
        const float cardScale = 0.66f;
        panel._playerPresenter = Card("Player", 0f);
        panel._rivalPresenter = Card("Rival", Width - DriverCard.Width * cardScale);
        results._playerWinnerLabelObject = Badge(panel._playerPresenter);
        results._opponentWinnerLabelObject = Badge(panel._rivalPresenter);

        UiRect table = UiKit.Box(root, "Table").At(UiAnchor.TopLeft, Left, TableTop, Width, 260f);
        results._resultsHolderPanelCanvas = table.SceneObject.AddComponent<Canvas>();
        Image own = Row(table, "Own", 0);
        Image rival = Row(table, "Rival", 1);
        own.Color = UiStyle.Raised;
        results._playerResults._positionText = Place(own);
        results._opponentResults._positionText = Place(rival);
        results._racerTimeText = Time(own);
        results._opponentTimeText = Time(rival);
        results._gapTimeText = Digits(table, 30f, alignment: UiAnchor.MiddleRight).At(UiAnchor.TopLeft, 160f, -182f, 200f, 44f);

        UiRect strip = UiKit.Box(root, "Rewards").At(UiAnchor.TopLeft, Left, TableTop - 182f, Width, 50f);
        results._sectorsRewardHolderPanelCanvas = strip.SceneObject.AddComponent<Canvas>();
        AddSectors(results, table, strip);
        results._sectorLocalizedString = new LocalizedString("GP_SECTOR");
        results._didNotFinishLocalizedString = new LocalizedString("DUEL_END_OUT");
        results._pendingLocalizedString = new LocalizedString("DUEL_END_RACING");
        results._neutralValueColor = UiStyle.Text;
        results._betterValueColor = UiStyle.Ink;
        results._worseValueColor = UiStyle.Text;
        results._neutralValueColorBackground = UiStyle.Line;
        results._betterValueColorBackground = UiStyle.Good;
        results._worseValueColorBackground = UiStyle.Accent;

        AddCars(results, root);
        results._safetyRatingRewardPanel = Safety(root, results);
        panel._progressionRewards = Progression(root);
        results._skipButton = MainButton(root, "RACE_SKIP_FILM").OnClick(results.SkipReveal);
        results._quitButton = MainButton(root, "GP_CONTINUE").OnClick(display.OnQuitButtonPressed).PressedByBackKey();
        results._quitButton.SceneObject.SetActive(false);
        // Watching the ad increases the reward for the sectors.
        UiRect boost = UiKit.Box(root, "Boost").At(UiAnchor.BottomLeft, Left + 430f, ButtonsUp, 360f, UiStyle.ButtonHeight);
        results._boostDuelRewardsAdButtonContainer = boost.SceneObject;
        results._boostDuelRewardsAdButton = Films.AddButton(boost, KivoAdType.BoostDuelRewards, 360f).Fill().SceneObject;
        boost.SceneObject.SetActive(false);
        results._reportButton = UiKit
            .Button(root, "")
            .At(UiAnchor.BottomLeft, Left + 18f, ButtonsUp + UiStyle.ButtonHeight + 16f, 400f, 60f)
            .OnClick(panel.OnReportButtonPressed)
            .WithText("DUEL_REPORT");
        results._reportButton.SceneObject.SetActive(false);
        panel._reportUI = results._reportUI = Report(panel);
        return results;

        Zorvik.Kivo.Transition.UI.LoadingScreenPlayerPresentation Card(string name, float x)
        {
            var card = DriverCard.Add(root, name).At(UiAnchor.TopLeft, Left + x, -146f, DriverCard.Width, DriverCard.Height);
            card.Transform.LocalScale = Vector3.One * cardScale;
            return card;
        }

        static SceneObject Badge(Component card)
        {
            Image badge = UiKit.Panel(card, UiStyle.Gold, UiStyle.Slant, name: "Winner").At(UiAnchor.BottomRight, -30f, -58f, 200f, 50f);
            UiKit
                .Fit(UiKit.Text(badge, UiStyle.Action, "", UiStyle.Ink, UiAnchor.MiddleCenter))
                .Fill(16f, right: 16f)
                .WithText("DUEL_END_WINNER");
            return badge.SceneObject;
        }
    }

    private static Image Row(Component table, string name, int row) =>
        UiKit
            .Panel(table, UiStyle.Panel, UiStyle.Slant, name: name)
            .At(UiAnchor.TopLeft, -row * 15f, -40f - row * (RowHeight + 6f), Width, RowHeight);

    private static Label Place(Component row) =>
        UiKit.Fit(Digits(row, 38f, UiStyle.Gold)).At(UiAnchor.MiddleLeft, 28f, 0f, 130f, RowHeight);

    private static LocalizedRichText Time(Component row) =>
        UiKit
            .Fit(Digits(row, 38f, alignment: UiAnchor.MiddleRight))
            .At(UiAnchor.MiddleLeft, 160f, 0f, 200f, RowHeight)
            .WithText("DUEL_END_RACING")
            .Localized();

    /// <summary>Shows the sectors one after the other, with their rewards.</summary>
    private static void AddSectors(DuelEndRaceResultsPanel results, Component table, Component strip)
    {
        const int count = 3;
        var clips = results.SceneObject.AddComponent<ClipPlayer>();
        string[] names = [results._sector1DisplayAnimationName, results._sector2DisplayAnimationName, results._sector3DisplayAnimationName];
        results._sectorLabels = new Label[count];
        for (int i = 0; i < count; i++)
        {
            float x = FirstSector + i * SectorWidth;
            UiRect sector = UiKit.Box(table, $"Sector {i + 1}").At(UiAnchor.TopLeft, x, 0f, SectorWidth, 180f);
            results._sectorLabels[i] = UiKit
                .Fit(UiKit.Text(sector, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleCenter))
                .At(UiAnchor.TopLeft, 0f, 0f, SectorWidth - 12f, 36f);
            Image ground = UiKit
                .Panel(sector, UiStyle.Line, UiStyle.Slant, name: "Time")
                .At(UiAnchor.TopLeft, 0f, -48f, SectorWidth - 12f, 48f);
            results._playerResults._sectorBackgrounds.Add(ground);
            results._playerResults._sectorTimes.Add(UiKit.Fit(Digits(ground, 32f, alignment: UiAnchor.MiddleCenter)).Fill(8f, right: 8f));
            results._opponentResults._sectorTimes.Add(
                UiKit.Fit(Digits(sector, 28f, alignment: UiAnchor.MiddleCenter)).At(UiAnchor.TopLeft, -15f, -118f, SectorWidth - 12f, 48f)
            );
            UiRect reward = UiKit.Box(strip, $"Reward {i + 1}").At(UiAnchor.TopLeft, x - 30f, 0f, SectorWidth - 12f, 50f);
            Digits(reward, 30f, UiStyle.Gold, UiAnchor.MiddleCenter).Fill();
            sector.SceneObject.AddComponent<CanvasGroup>().Alpha = 0f;
            reward.SceneObject.AddComponent<CanvasGroup>().Alpha = 0f;
            clips._clips.Add(
                new ClipBuilder(names[i], results)
                    .Fade(sector, 0f, 1f, 0.35f)
                    .Fade(reward, 0f, 1f, 0.35f)
                    .At(0.5f)
                    .Call(results.CallNextStep, i + 1)
            );
        }
        clips._clip = new ClipBuilder("Show", results).At(0.5f).Call(results.CallNextStep, 0);
    }

    /// <summary>Adds the performance of both cars, and a button that switches between the cars and the times.</summary>
    private static void AddCars(DuelEndRaceResultsPanel results, Component root)
    {
        const float column = Width / 2f - 12f;
        const float height = 312f;
        UiRect place = UiKit.Box(root, "Cars").At(UiAnchor.TopLeft, Left, TableTop, Width, height);
        results._graphsHolderPanelCanvas = place.SceneObject.AddComponent<Canvas>();
        var cars = place.SceneObject.AddComponent<PerformanceGraphsPanel>();
        (cars._playerSpiderGraph, cars._playerIPDisplay) = Car("Own", 0f, UiStyle.Raised);
        (cars._opponentSpiderGraph, cars._opponentIPDisplay) = Car("Rival's", Width / 2f + 12f, UiStyle.Panel);
        place.SceneObject.SetActive(false);

        Button toggle = results._toggleButton = UiKit.Button(root, "").At(UiAnchor.TopLeft, Left + Width - 380f, -62f, 380f, 52f);
        results._toggleButtonObject = toggle.SceneObject;
        Slider shown = results._toggleSlider = UiKit.Box(toggle, "Shown").Fill().SceneObject.AddComponent<Slider>();
        Image light = UiKit.Panel(UiKit.Box(shown, "Way").Fill(95f, 0f, 95f), UiStyle.Accent, UiStyle.Slant, name: "Light");
        light.UiRect.SizeDelta = new Vector2(190f, 0f);
        shown.Handle = light.UiRect;
        shown.Interactable = false;
        shown.Navigation = default;
        UiKit
            .Fit(UiKit.Text(shown, UiStyle.Plain, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.MiddleLeft, 10f, 0f, 170f, 52f)
            .WithText("DUEL_END_TIMES");
        UiKit
            .Fit(UiKit.Text(shown, UiStyle.Plain, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.MiddleRight, -10f, 0f, 170f, 52f)
            .WithText("DUEL_END_CARS");
        toggle.SceneObject.SetActive(false);

        (RnDSpiderGraph, StatCounter) Car(string name, float x, Color color)
        {
            Image ground = UiKit.Panel(place, color, UiStyle.Slant, name: name).At(UiAnchor.TopLeft, x, 0f, column, height);
            var index = ground.SceneObject.AddComponent<StatCounter>();
            index._palette = ResearchLook.Palette;
            index._mode = StatCounterMode.PI;
            UiKit
                .Fit(UiKit.Text(ground, UiStyle.Small, "", UiStyle.Muted))
                .At(UiAnchor.TopLeft, 64f, -24f, 120f, 30f)
                .WithText("R&D_INDEX");
            index._statBaseText = Digits(ground, 56f, UiStyle.Gold).At(UiAnchor.TopLeft, 58f, -52f, 150f, 66f);
            return (ResearchPage.AddSpider(ground, radius: 92f).At(UiAnchor.MiddleRight, -24f, 0f, 270f, 270f), index);
        }
    }

    private static DuelEndRaceSafetyRatingRewardPanel Safety(Component root, DuelEndRaceResultsPanel results)
    {
        Image ground = UiKit
            .Panel(root, UiStyle.Panel, UiStyle.Slant, name: "Safety")
            .At(UiAnchor.TopLeft, Left - 36f, TableTop - 248f, Width, 64f);
        var safety = ground.SceneObject.AddComponent<DuelEndRaceSafetyRatingRewardPanel>();
        safety._safetyText = UiKit.Fit(UiKit.Text(ground, UiStyle.Action, "")).At(UiAnchor.MiddleLeft, 44f, 0f, 560f, 60f);
        safety._safetyValueText = Digits(ground, 34f, UiStyle.Gold, UiAnchor.MiddleRight).At(UiAnchor.MiddleRight, -40f, 0f, 220f, 60f);
        safety._safetyValueText.SceneObject.Name = "Points";
        safety._safetyValueText.SceneObject.AddComponent<CanvasGroup>();
        safety._safetyGoodColor = UiStyle.Good;
        safety._safetyMiddleColor = UiStyle.Gold;
        safety._safetyBadColor = UiStyle.AccentBright;
        safety._goodSafetyString = new LocalizedString("DUEL_END_FAIR");
        safety._middleSafetyString = new LocalizedString("DUEL_END_ROUGH");
        safety._badSafetyString = new LocalizedString("DUEL_END_UNFAIR");
        var launcher = ground.SceneObject.AddComponent<EngineEventLauncher>();
        var revealed = new EngineEvent();
        revealed.Bind(results.CallNextStep, 4);
        launcher._engineEvents = [revealed];
        var clips = ground.SceneObject.AddComponent<ClipPlayer>();
        clips._playsAutomatically = false;
        clips._clip = new ClipBuilder("Bonus", ground).At(0.2f).Fade(safety._safetyValueText, 0f, 1f, 0.3f).At(0.6f).Call(safety.SkipAnim);
        return safety;
    }

    private static DuelEndRaceProgressionPanel Progression(Component root)
    {
        UiRect place = UiKit.Box(root, "Progression").At(UiAnchor.TopLeft, Left - 52f, TableTop - 336f, Width, 130f);
        var panel = place.SceneObject.AddComponent<DuelEndRaceProgressionPanel>();
        panel._leagueProgression = Bar(place, "League", 0f, UiStyle.Gold);
        UiKit.Fit(panel._leagueProgression._infosText!).WithText("DUEL_END_LEAGUE");
        panel._xpProgression = Bar(place, "Experience", Width / 2f + 12f, UiStyle.Sky);
        panel._xpProgression._currentLevelText = UiKit.Fit(panel._xpProgression._infosText!).WithText("DUEL_END_LEVEL").Localized();
        panel._leagueLocalizedString = new LocalizedString("DUEL_END_LEAGUE");
        panel._eliteLeagueLocalizedString = new LocalizedString("DUEL_END_ELITE_LEAGUE");
        return panel;
    }

    /// <summary>Seconds from the start of the bar's animation until the next level is shown.</summary>
    private const float LevelUpTime = 1.6f;

    private static UIProgressionBarDisplay Bar(Component parent, string name, float x, Color color)
    {
        const float width = Width / 2f - 12f;
        Image ground = UiKit.Panel(parent, UiStyle.Panel, UiStyle.Slant, name: name).At(UiAnchor.TopLeft, x, 0f, width, 110f);
        var bar = ground.SceneObject.AddComponent<UIProgressionBarDisplay>();
        bar._infosText = UiKit.Text(ground, UiStyle.Plain, "").At(UiAnchor.TopLeft, 36f, -14f, 190f, 40f);
        bar._amountText = Digits(ground, 30f, color, UiAnchor.MiddleRight).At(UiAnchor.TopRight, -120f, -14f, 110f, 40f);
        UiKit.Text(ground, UiStyle.Plain, "/", UiStyle.Muted, UiAnchor.MiddleCenter).At(UiAnchor.TopRight, -98f, -14f, 20f, 40f);
        bar._totalToReachText = Digits(ground, 26f, UiStyle.Muted).At(UiAnchor.TopRight, -8f, -14f, 88f, 40f);
        UiKit.Shape(ground, null, UiStyle.Line, "Track").At(UiAnchor.TopLeft, 26f, -70f, width - 60f, 18f).Slant = UiStyle.Slant;
        bar._barDiff = Fill("Change", UiStyle.Good);
        bar._barFill = Fill("Fill", color);
        bar._levelUpAnimation = ground.SceneObject.AddComponent<ClipPlayer>();
        bar._levelUpAnimation._playsAutomatically = false;
        bar._levelUpAnimation._clip = new ClipBuilder("Level up", ground)
            .At(LevelUpTime)
            .Call(bar.NewLevelTrigger)
            .Pop(bar._infosText, 0.6f, from: 1.5f);
        bar._colorUp = UiStyle.Good;
        bar._colorDown = UiStyle.Accent;
        return bar;

        Image Fill(string part, Color shade)
        {
            Image fill = UiKit.Shape(ground, null, shade, part).At(UiAnchor.TopLeft, 26f, -70f, width - 60f, 18f);
            fill.Kind = ImageKind.Filled;
            fill.FillAmount = 0f;
            fill.Slant = UiStyle.Slant;
            return fill;
        }
    }

    private static KivoReportUI Report(Component screen)
    {
        UiRect root = UiKit.Box(screen, "Report").Fill();
        UiKit.Shape(root, null, UiStyle.Ink.WithAlpha(UiStyle.DialogShade), "Shade").Fill().BlocksPointers = true;
        var report = root.SceneObject.AddComponent<KivoReportUI>();
        Image form = UiKit.Panel(root, UiStyle.Panel, throwsShadow: true, name: "Form").At(UiAnchor.MiddleCenter, 0f, 0f, 900f, 600f);
        Image thanks = UiKit.Panel(root, UiStyle.Panel, throwsShadow: true, name: "Thanks").At(UiAnchor.MiddleCenter, 0f, 0f, 900f, 300f);
        report._reportPageRoot = form.SceneObject;
        report._reportSentPageRoot = thanks.SceneObject;
        UiKit.Text(form, UiStyle.Heading, "").At(UiAnchor.TopLeft, 60f, -40f, 780f, 60f).WithText("DUEL_REPORT");
        report._uncheckedToggleImage = UiShapes.Outline;
        report._checkedToggleImage = UiShapes.Ticked;
        report._indirectContactToggle = Reason("DUEL_REPORT_PUSHED", 0, report.OnUnfairBehaviourValueChanged);
        report._directContactToggle = Reason("DUEL_REPORT_RAMMED", 1, report.OnCheatingValueChanged);
        report._abusiveCornerCuttingToggle = Reason("DUEL_REPORT_CUT", 2, report.OnAbusiveCornerCuttingValueChanged);
        report._offensiveNameToggle = Reason("DUEL_REPORT_NAME", 3, report.OnOffensiveNameValueChanged);
        report._sendReportButton = UiKit
            .Button(form, "", isMain: true)
            .At(UiAnchor.BottomLeft, 60f, 50f, 340f, UiStyle.ButtonHeight)
            .OnClick(report.OnReportPressed)
            .WithText("DUEL_REPORT_SEND");
        report._sendReportButton.Interactable = false;
        UiKit
            .Button(form, "")
            .At(UiAnchor.BottomRight, -60f, 50f, 340f, UiStyle.ButtonHeight)
            .OnClick(report.OnCancelPressed)
            .WithText("DUEL_REPORT_CANCEL");
        UiKit
            .Fit(UiKit.Text(thanks, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.TopCenter, 0f, -60f, 780f, 60f)
            .WithText("DUEL_REPORT_SENT");
        UiKit
            .Button(thanks, "", isMain: true)
            .At(UiAnchor.BottomCenter, 0f, 50f, 340f, UiStyle.ButtonHeight)
            .OnClick(report.OnCancelPressed)
            .WithText("DUEL_REPORT_CLOSE");
        thanks.SceneObject.SetActive(false);
        root.SceneObject.SetActive(false);
        return report;

        Toggle Reason(string text, int row, Action<bool> changed)
        {
            Image mark = UiKit.Shape(form, UiShapes.Outline, UiStyle.Text, "Reason").At(UiAnchor.TopLeft, 60f, -130f - row * 76f, 52f, 52f);
            Toggle toggle = UiKit.Control<Toggle>(mark);
            toggle.ValueChanged.Bind(changed);
            UiKit.Fit(UiKit.Text(form, UiStyle.Plain, "")).At(UiAnchor.TopLeft, 136f, -130f - row * 76f, 700f, 52f).WithText(text);
            return toggle;
        }
    }
}
