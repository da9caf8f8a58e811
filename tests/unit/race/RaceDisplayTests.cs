/*
 * Checks a button with several states, penalty messages, the markers of followers and the layout
 * for a shared screen. The tests build their interface elements by hand, without a database.
 * Looking up texts then logs errors, which the tests concerned clear at the end. `MakeMessages`
 * assembles a message manager with its template, using `Child` for the parts.
 */
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Tests.Race;

/// <summary>Tests the race's display and a button of the menu before the race.</summary>
public sealed class RaceDisplayTests : EngineTest
{
    [Fact]
    public void MultiStateButtonStepsThroughItsStates()
    {
        var button = new SceneObject("Choice", typeof(UiRect)).AddComponent<MultiStateToggleButton>();
        button._localizedText = new SceneObject("Text", typeof(UiRect), typeof(Label)).AddComponent<LocalizedRichText>();
        var heard = new List<int>();
        button.OnStateChanged.AddListener(heard.Add);
        foreach (int laps in new[] { 1, 3, 5 })
            button.AddState(null, $"{laps}", laps);
        button.Init(0);
        // Stepping wraps at both ends: back from state 0 to 2, then forward from 2 to 0. `Init`
        // itself isn't reported to listeners.
        button.ActivateNextState(-1);
        button.ActivateNextState(1);
        Assert.Equal([2, 0], heard);
        button.ForceActivateState(2);
        Assert.Equal("5", button.LocalizedText.Label!.Text);
        // Inserting at 1 moves the state "5" from index 2 to 3. The active index has to move
        // along, or the button would change its choice.
        button.InsertState(1, null, "2", 2);
        Assert.Equal((3, "5"), (button.ActiveStateIndex, button.GetState(button.ActiveStateIndex)!.Text));
        // The search returns an index, or -1 when no state holds the value.
        Assert.Equal((3, -1), (button.FindStateWithCustomData(5), button.FindStateWithCustomData(7)));
        // Without a database, looking up a text logs an error.
        ClearErrors();
    }

    [Theory]
    [InlineData(RacePenaltyType.WallHardCollision, 2f, HUDMessageType.Contact)]
    [InlineData(RacePenaltyType.OpponentLightCollision, 0f, null)]
    [InlineData(RacePenaltyType.WrongWayPenaltyPer100m, 1f, HUDMessageType.WrongWay)]
    [InlineData(RacePenaltyType.HardShortcut, 1f, HUDMessageType.CornerCut)]
    [InlineData(RacePenaltyType.LightShortcut, 1f, null)]
    [InlineData(RacePenaltyType.StartEnginePenalty, 0f, null)]
    public void RepeatedPenaltyShowsOnlyOneMessage(RacePenaltyType type, float fine, HUDMessageType? message)
    {
        HUDMessagesManager manager = MakeMessages();
        manager.HandleRacePenaltyEvent(null!, type, fine, fine);
        manager.HandleRacePenaltyEvent(null!, type, fine, fine);
        // The template lies below the same manager and is a message item too. The empty lists are
        // right only if it no longer shows up here.
        HUDMessageItem[] shown = [.. manager.GetComponentsInChildren<HUDMessageItem>()];
        // A fine alone isn't enough for a message: `LightShortcut` costs 1 and shows none.
        Assert.Equal(message is null ? [] : [message.Value], shown.Select(static item => item.MessageType));
        ClearErrors();
    }

    [Theory]
    [InlineData(35f, 0.5f, 1f)]
    [InlineData(70f, 1f, 0.6f)]
    [InlineData(-5f, -1f, 1f)]
    [InlineData(1000f, -1f, 0f)]
    public void FollowerMarkerFadesWithItsDistance(float metres, float gap, float alpha)
    {
        var followers = new SceneObject("Followers", typeof(UiRect)).AddComponent<KivoFollowerAR>();
        // The gap is the distance divided by 70, so 35 m gives 0.5. A negative or very long
        // distance gives -1, meaning no gap.
        Assert.Equal(gap, KivoFollowerAR.ComputeGapToFollower(metres), 0.001f);
        // The alpha doesn't follow the gap: both -5 m and 1000 m have the gap -1, but the first
        // stays opaque and the second is invisible.
        Assert.Equal(alpha, followers.ComputeItemAlpha(metres), 0.001f);
    }

    /// <summary>
    /// `UnAdapt` subtracts an offset, so other movements of the element remain. If the position was set instead, `UnAdapt` restores the original one.
    /// </summary>
    [Theory]
    [InlineData(RacerViewUIMultiplayerAdaptor.TransformBehaviour.Offset, false, 13f, 2f)]
    [InlineData(RacerViewUIMultiplayerAdaptor.TransformBehaviour.Set, true, 3f, 10f)]
    public void UnAdaptUndoesTheLayoutForASharedScreen(
        RacerViewUIMultiplayerAdaptor.TransformBehaviour how,
        bool hides,
        float adapted,
        float back
    )
    {
        var part = new SceneObject("Part", typeof(UiRect));
        var place = (UiRect)part.Transform;
        place.AnchoredPosition = new Vector2(10f, 0f);
        place.LocalEulerAngles = new Vector3(0f, 0f, 30f);
        var adaptor = part.AddComponent<RacerViewUIMultiplayerAdaptor>();
        adaptor.PositionAdapting = how;
        adaptor.RotationAdapting = how;
        adaptor.Disabled = hides;
        adaptor.PositionAdaptation = new Vector3(3f, 0f, 0f);
        adaptor.RotationAdaptation = new Vector3(0f, 0f, 40f);
        adaptor.AdaptScale = true;
        adaptor.Adapt();
        // The second call must change nothing, or the offset would be added twice and give 16
        // instead of 13.
        adaptor.Adapt();
        Assert.Equal((adapted, !hides), (place.AnchoredPosition.X, part.ActiveSelf));
        // While the adaptor hides the element, other code can't show it: activating it has no
        // lasting effect.
        part.SetActive(true);
        Assert.Equal(!hides, part.ActiveSelf);
        // Another movement between the two calls. With an offset, 13 - 8 = 5, and taking 3 off
        // leaves 2. With a set position, 3 - 8 = -5 is dropped and the original 10 returns.
        place.AnchoredPosition += new Vector2(-8f, 0f);
        adaptor.UnAdapt();
        Assert.Equal(back, place.AnchoredPosition.X, 0.001f);
        // Nothing else turned the element, so both behaviours return to 30 degrees.
        Assert.Equal(30f, place.LocalEulerAngles.Z, 0.01f);
        Assert.True(part.ActiveSelf);
    }

    private static HUDMessagesManager MakeMessages()
    {
        var root = new SceneObject("Messages", typeof(UiRect));
        // The root stays inactive until the fields are filled, so that the manager doesn't start
        // with empty ones. Activate it last.
        root.SetActive(false);
        var manager = root.AddComponent<HUDMessagesManager>();
        manager._messageItemRoot = Child<VerticalLayout>(root);
        HUDMessageItem item = Child<HUDMessageItem>(manager._messageItemRoot.SceneObject);
        item._icon = Child<Image>(item.SceneObject);
        item._iconBackground = Child<Image>(item.SceneObject);
        item._textBackground = Child<Image>(item.SceneObject);
        item._message = Child<Label>(item.SceneObject);
        item._group = Child<CanvasGroup>(item.SceneObject);
        item._sliding = (UiRect)item._group.Transform;
        manager._messageItemModel = item;
        manager._messageData = new HUDMessagesData
        {
            _messagesConfigs = [.. Enum.GetValues<HUDMessageType>().Select(static type => new HUDMessageConfig { _type = type })],
        };
        root.SetActive(true);
        return manager;
    }

    /// <summary>
    /// Creates a child named after its component. It takes its place relative to the parent instead
    /// of keeping its place in the world.
    /// </summary>
    private static T Child<T>(SceneObject parent)
        where T : Component, new()
    {
        var child = new SceneObject(typeof(T).Name, typeof(UiRect));
        child.Transform.SetParent(parent.Transform, keepWorldPlace: false);
        return child.AddComponent<T>();
    }
}
