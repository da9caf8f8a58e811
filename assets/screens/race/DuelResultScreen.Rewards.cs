using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Research;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Race.UI;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

// The rewards of a duel, shown one after the other in the same place below the title.
internal sealed partial class DuelResultScreen
{
    private const string WinClip = "Duel_YouWinState";
    private const string LossClip = "Duel_YouLostState";
    private const string SecondStepClip = "RecapHolder_Step2";
    private const string ShowClip = "OnEnable_Animation";

    private static void AddRewards(DuelEndRacePanel panel, DuelEndRaceResultsPanel results)
    {
        UiRect root = Side(panel, "Rewards");
        var rewards = root.SceneObject.AddComponent<DuelEndRaceRewardPanel>();
        panel._rewardPanel = rewards;
        rewards._resultsHolder = results.SceneObject;
        rewards._delayBeforeResults = 3f;

        UiRect recap = UiKit.Box(root, "Recap").At(UiAnchor.MiddleLeft, Left, 190f, Width, 420f);
        recap.SceneObject.AddComponent<CanvasGroup>();
        var summary = recap.SceneObject.AddComponent<DuelEndRaceRecapPanel>();
        panel._recapPanel = summary;
        UiRect scaled = UiKit.Box(recap, "Scaled").Fill();
        scaled.Pivot = new Vector2(0f, 0.5f);
        summary._recapHolder = scaled;
        Label title = UiKit.Fit(UiKit.Text(scaled, new TypeStyle(UiStyle.Display, 128f), "")).At(UiAnchor.TopLeft, 0f, 0f, Width, 150f);
        summary._titleText = [title, results.Transform.Find("Title")!.GetComponent<Label>()!];
        summary._raceTimeText = Digits(scaled, 84f).At(UiAnchor.TopLeft, 0f, -170f, 480f, 100f);
        summary._gapText = Digits(scaled, 56f).At(UiAnchor.TopLeft, 480f, -176f, 420f, 92f);
        summary._newPersonalBestText = UiKit
            .Text(scaled, UiStyle.Heading, "", UiStyle.Gold)
            .At(UiAnchor.TopLeft, 0f, -280f, Width, 60f)
            .WithText("DUEL_END_NEW_BEST");
        summary._reasonText = UiKit.Fit(UiKit.Text(scaled, UiStyle.Heading, "", UiStyle.Muted)).At(UiAnchor.TopLeft, 0f, -280f, Width, 60f);
        summary._lostWheelLocalizedString = new LocalizedString("DUEL_END_LOST_WHEEL");
        summary._ranOutOfTimeLocalizedString = new LocalizedString("DUEL_END_TIME_OUT");
        summary._hasWonLocalizedString = new LocalizedString("DUEL_END_HAS_WON");
        summary._betterValueColor = UiStyle.Good;
        summary._worseValueColor = UiStyle.AccentBright;
        summary._newPersonalBestColor = UiStyle.Gold;
        summary._duelWonLocalizedString = new LocalizedString("DUEL_END_WON");
        summary._duelLostLocalizedString = new LocalizedString("DUEL_END_LOST");
        summary._noWinnerLocalizedString = new LocalizedString("DUEL_END_NO_WINNER");
        summary._lastedLongerLocalizedString = new LocalizedString("DUEL_END_LASTED_LONGER");
        summary._wellDoneLocalizedString = new LocalizedString("DUEL_END_WELL_DONE");
        summary._didNotFinishLocalizedString = new LocalizedString("RACE_END_DID_NOT_FINISH");

        Image cups = Reward(root, "Cups");
        rewards._cupsPointsRewardHolder = cups.SceneObject;
        UiKit
            .Text(cups, UiStyle.Heading, TextIcon.CUPS_POINTS, alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleLeft, 36f, 0f, 80f, 80f);
        UiKit.Text(cups, UiStyle.Action, "", UiStyle.Muted).At(UiAnchor.MiddleLeft, 130f, 0f, 230f, 60f).WithText("DUEL_END_CUPS");
        rewards._cupsPointsValueText = Digits(cups, 64f, UiStyle.Gold, UiAnchor.MiddleRight).At(UiAnchor.MiddleRight, -44f, 0f, 240f, 90f);

        Image tickets = Reward(root, "Tickets");
        rewards._ticketsRewardHolder = tickets.SceneObject;
        UiKit.Text(tickets, UiStyle.Action, "", UiStyle.Muted).At(UiAnchor.MiddleLeft, 44f, 0f, 280f, 60f).WithText("DUEL_END_TICKETS");
        rewards._ticketsValueText = Digits(tickets, 64f, UiStyle.Gold, UiAnchor.MiddleRight).At(UiAnchor.MiddleRight, -44f, 0f, 280f, 90f);
        ShowFor(tickets, 1.6f, rewards.KivoTicketDesplayEnded);

        Image box = Reward(root, "Box");
        rewards._lootBoxAnimationHolder = box.SceneObject;
        UiRect full = UiKit.Box(box, "Won").Fill();
        UiRect none = UiKit.Box(box, "None").Fill();
        rewards._lootBoxRewardHolder = full.SceneObject;
        rewards._lootBoxFullSlotsHolder = none.SceneObject;
        UiKit.Fit(UiKit.Text(full, UiStyle.Action, "")).At(UiAnchor.MiddleLeft, 190f, 0f, 420f, 60f).WithText("DUEL_END_BOX");
        UiKit.Fit(UiKit.Text(none, UiStyle.Action, "", UiStyle.Muted)).Fill(44f, right: 44f).WithText("DUEL_END_NO_BOX");
        rewards._fxToActivateRegular = Light(full, PartRarity.Regular);
        rewards._fxToActivateRare = Light(full, PartRarity.Rare);
        rewards._fxToActivateEpic = Light(full, PartRarity.Epic);
        rewards._fxToActivateLegendary = Light(full, PartRarity.Legendary);
        rewards._boxGroup_common = Blueprint(full, PartRarity.Regular);
        rewards._boxGroup_rare = Blueprint(full, PartRarity.Rare);
        rewards._boxGroup_epic = Blueprint(full, PartRarity.Epic);
        rewards._boxGroup_legendary = Blueprint(full, PartRarity.Legendary);
        ShowFor(box, 1.4f, rewards.BlueprintDisplayEnded);

        Label[] sectors = results
            ._sectorsRewardHolderPanelCanvas!.Transform.Select(static sector =>
                sector.GetComponentInChildren<Label>(includeInactive: true)!
            )
            .ToArray();
        rewards._sector1RewardText = sectors[0];
        rewards._sector2RewardText = sectors[1];
        rewards._sector3RewardText = sectors[2];

        var clips = root.SceneObject.AddComponent<ClipPlayer>();
        clips._playsAutomatically = false;
        rewards._recapHolderAnimationGenerator = clips;
        rewards._winAnimation = WinClip;
        rewards._lostAnimation = LossClip;
        clips._clips =
        [
            new ClipBuilder(WinClip, root)
                .Fade(recap, 0f, 1f, 0.3f)
                .Pop(title, 0.45f, from: 1.6f)
                .At(0.8f)
                .Pop(cups, 0.4f)
                .At(2.6f)
                .Call(rewards.RecapDisplayEnded),
            new ClipBuilder(LossClip, root).Fade(recap, 0f, 1f, 0.6f).At(0.8f).Pop(cups, 0.4f).At(2.6f).Call(rewards.RecapDisplayEnded),
            new ClipBuilder(SecondStepClip, root).Slide(recap, Vector2.Zero, new Vector2(0f, 40f), 0.3f),
        ];
        MainButton(root, "RACE_SKIP_FILM").OnClick(rewards.SkipStep);
        // After the last reward, this button covers the skip button. Keys may still press the skip button, so it then has the same effect.
        rewards._continueButton = UiKit
            .Button(root, "", isMain: true)
            .At(UiAnchor.BottomLeft, Left, ButtonsUp, 400f, UiStyle.ButtonHeight)
            .OnClick(rewards.ContinueButtonClick)
            .WithText("GP_CONTINUE")
            .PressedByBackKey()
            .PulsesRepeatedly()
            .SceneObject;
    }

    private static Image Reward(Component parent, string name) =>
        UiKit.Panel(parent, UiStyle.Panel, UiStyle.Slant, name: name).At(UiAnchor.MiddleLeft, Left, -120f, 660f, 130f);

    /// <summary>Adds a glow around the loot box. It is wider for rarer boxes.</summary>
    private static SceneObject Light(Component parent, PartRarity rarity)
    {
        float width = 24f + 12f * (int)rarity;
        return UiKit
            .Shape(parent, UiShapes.Shadow, ResearchLook.Palette.GetRarityColor(rarity), "Light")
            .At(UiAnchor.MiddleLeft, 56f - width, 0f, 96f + 2f * width, 84f + 2f * width)
            .FadesInAndOut()
            .SceneObject;
    }

    private static SceneObject Blueprint(Component parent, PartRarity rarity) =>
        ResearchStrip.Blueprint(parent, ResearchLook.Palette.GetRarityColor(rarity)).At(UiAnchor.MiddleLeft, 56f, 0f, 96f, 84f).SceneObject;

    /// <summary>Makes the reward appear when it is activated, and calls the callback after the given time.</summary>
    private static void ShowFor(Component reward, float seconds, Action seen)
    {
        var launcher = reward.SceneObject.AddComponent<EngineEventLauncher>();
        var shownEvent = new EngineEvent();
        shownEvent.Bind(seen);
        launcher._engineEvents = [shownEvent];
        reward.SceneObject.AddComponent<ClipPlayer>()._clip = new ClipBuilder(ShowClip, reward)
            .Pop(reward, 0.35f)
            .At(seconds)
            .Call(launcher.LaunchEvent, 0);
        reward.SceneObject.SetActive(false);
    }
}
