using Zorvik.Assets.Ui;
using Zorvik.Kivo.Race.UI;
using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

// The display for duels. It lists only the player and the rival, even if there are other cars.
internal sealed partial class RaceDisplay
{
    private static UIDuelPositionPanel AddDuelPositions(Component screen)
    {
        UIDuelPositionPanel places = MakeDuelPositions(
            UiKit.Box(screen, "Places").At(UiAnchor.TopLeft, Edge, -34f, PlacesWidth + 200f, 460f),
            isGrandPrix: false
        );
        foreach (UIPositionPanelItem place in places._positionPanelItems)
        {
            // The gap between the cars is shown on the player's own row, in green if the player is ahead.
            place._chronoBackground = UiKit
                .Panel(place, UiStyle.Ink, UiStyle.Slant, name: "Gap")
                .At(UiAnchor.MiddleRight, -14f, 0f, 132f, 30f);
            place._chronoText!.Transform.SiblingIndex = place.Transform.ChildCount;
            place._gapLoseColor = UiStyle.Ink;
            place._gapWinColor = UiStyle.Good;
            place._textDarkColor = UiStyle.Ink;
            // Marks a driver with an engine penalty.
            Image mark = UiKit
                .Panel(place, UiStyle.Accent, UiStyle.Slant, name: "Penalty")
                .At(UiAnchor.MiddleRight, 44f, 0f, 40f, RowHeight);
            UiKit.Text(mark, UiStyle.Action, "!", alignment: UiAnchor.MiddleCenter).Fill();
            place._penaltyPanel = mark.SceneObject;
        }
        return places;
    }

    /// <summary>Adds the notice that is shown while the two cars can't collide.</summary>
    private static void AddGhostNotice(Component screen)
    {
        UiRect place = UiKit.Box(screen, "Ghosting").At(UiAnchor.TopCenter, 0f, -34f, 620f, 62f);
        var indicator = place.SceneObject.AddComponent<UIRemoveCollisionIndicator>();
        Image sign = UiKit.Panel(place, UiStyle.Panel, UiStyle.Slant, name: "Sign").At(UiAnchor.TopCenter, 0f, 0f, 620f, 62f);
        indicator._yPositionStartValue = 120f;
        indicator._indicatorRectTransform = sign.UiRect;
        indicator._indicatorCanvasGroup = sign.SceneObject.AddComponent<CanvasGroup>();
        UiKit.Panel(sign, UiStyle.Sky.WithAlpha(0.6f), UiStyle.Slant, name: "Rival").At(UiAnchor.MiddleLeft, 44f, 8f, 44f, 24f);
        UiKit.Panel(sign, UiStyle.Text, UiStyle.Slant, name: "Own").At(UiAnchor.MiddleLeft, 28f, -8f, 44f, 24f);
        indicator._causeText = UiKit
            .Fit(UiKit.Text(sign, UiStyle.Action, ""))
            .Fill(112f, right: 28f)
            .WithText("RACE_DISPLAY_GHOST_RIVAL")
            .Localized();
        indicator._collisionPredictedLocalization = new LocalizedString("RACE_DISPLAY_GHOST_RIVAL");
        indicator._backOnTrackLocalization = new LocalizedString("RACE_DISPLAY_GHOST_RETURN");
    }

    /// <summary>Adds a panel that shows developers whether two devices start a duel at the same time.</summary>
    public static void AddSyncDebugPanel(SceneObject level)
    {
        Canvas screen = UiKit.Screen("Start of both", order: 7);
        screen.Transform.SetParent(level.Transform, keepWorldPlace: false);
        var sign = screen.SceneObject.AddComponent<UIDuelSynchronizationDebugPanel>();
        sign._displayContainer = UiKit.Shape(screen, null, Color.White, "Colour").At(UiAnchor.MiddleCenter, 0f, 120f, 260f, 260f);
        sign._startTimeText = UiKit
            .Text(screen, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 0f, -60f, 700f, 60f);
    }

    /// <summary>Adds the loading indicator that is shown until both games start.</summary>
    public static void AddStartWait(SceneObject level)
    {
        Canvas screen = UiKit.Screen("Wait for both", order: 6);
        screen.Transform.SetParent(level.Transform, keepWorldPlace: false);
        var wait = screen.SceneObject.AddComponent<WaitingForSyncIndicator>();
        wait._loader = UiKit
            .Spinner(UiKit.Box(screen, "Corner").At(UiAnchor.BottomRight, -UiStyle.Margin, UiStyle.Margin, 72f, 72f), UiStyle.Gold)
            .Fill()
            .SceneObject;
        Image words = UiKit.Panel(screen, UiStyle.Panel, UiStyle.Slant, name: "Words").At(UiAnchor.TopCenter, 0f, -250f, 620f, 72f);
        UiKit.Text(words, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter).Fill(28f, right: 28f).WithText("RACE_DISPLAY_WAITING");
        words.SceneObject.SetActive(false);
        wait._words = words.SceneObject;
    }

    /// <summary>Adds connection data below the positions, for testers only.</summary>
    private static void AddSessionInfo(Component screen)
    {
        UiRect place = UiKit.Box(screen, "Session").At(UiAnchor.BottomLeft, 36f, 330f, 340f, 190f);
        Label about = UiKit.Text(place, UiStyle.Small, "", UiStyle.Muted, UiAnchor.TopLeft).At(UiAnchor.TopLeft, 0f, 0f, 340f, 140f);
        about.SceneObject.AddComponent<GSRTSessionInfoIndicator>()._displayHostURL = true;
        UiRect times = UiKit.Box(place, "Times").At(UiAnchor.BottomLeft, 0f, 0f, 340f, 40f);
        var ping = times.SceneObject.AddComponent<GSRTPingIndicator>();
        ping._pingEnabled = true;
        ping._pingText = UiKit.Text(times, UiStyle.Small, "").At(UiAnchor.MiddleLeft, 0f, 0f, 170f, 30f);
        ping._latencyText = UiKit.Text(times, UiStyle.Small, "").At(UiAnchor.MiddleLeft, 170f, 0f, 170f, 30f);
        ping._pingThresholds = [Range(80, UiStyle.Good), Range(160, UiStyle.Gold), Range(300, UiStyle.AccentBright)];
        ping._latencyThresholds = [Range(160, UiStyle.Good), Range(320, UiStyle.Gold), Range(600, UiStyle.AccentBright)];

        static GSRTPingIndicator.PingThreshold Range(long most, Color color) => new() { MaxValue = most, AssociatedColor = color };
    }
}
