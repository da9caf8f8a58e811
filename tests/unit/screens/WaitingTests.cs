/*
 * Checks two kinds of waiting display on scene objects whose fields are set by hand. The first
 * test creates overlapping waiters on one manager and removes them in turn, checking after each
 * step which effects are still held: modal context, ray blocking, background alpha, disabled
 * button, active canvas. The second drives an indicator with routines of known length and steps
 * frames to just before and just after each expected change. Both read the modal state from the
 * shared MenuContextManager, whose state carries over from one step to the next.
 */
using System.Collections;
using Zorvik.UI;

namespace Zorvik.Tests.Ui;

public sealed class WaitingTests : UiTest
{
    [Fact]
    public void ModalWaitersBlockTheScreenUntilTheLastOneEnds()
    {
        StaticConstructorAttribute.Initialize();
        var manager = new SceneObject("waits").AddComponent<AsyncOperationWaitingManager>();
        manager._canvas = Canvas;
        manager._background = Child(Canvas.Transform, 0f, 0f).SceneObject.AddComponent<Image>();
        ((UiRect)manager._background.Transform).Stretch();
        manager._background.SceneObject.AddComponent<CanvasGroup>();
        UiRect place = Child(Canvas.Transform, 0f, 0f);
        place.Set(Vector2.Zero, Vector2.Zero, new Vector2(1850f, 50f), Vector2.Zero);
        // The fourth entry is the one a BottomRight waiter uses below: its icon of 100 by 60 is
        // centred on the point (1850, 50), which gives the rect starting at 1800 and 20.
        manager._overridenAnchors = [null, null, null, place];
        manager._loadingImageTemplate = Child(Canvas.Transform, 100f, 60f).SceneObject.AddComponent<Image>();
        var button = new SceneObject("button").AddComponent<Button>();
        MenuContextManager contexts = MenuContextContainer.Instance.MenuContextManager;

        // Waits that end immediately are never shown.
        manager.RemoveWaiter(manager.CreateNewWaiter(IconPosition.Center, useAlpha: true, isModal: true, [button]));
        StepFrames(1);
        Assert.False(contexts.HasModalMenuContextSet || manager._background.GetComponentInChildren<Image>(includeInactive: true) == null);
        Assert.Equal((0f, 0), (manager._background.Color.A, manager._background.Transform.ChildCount));

        // The three waiters hold different effects: first alone dims the background and disables
        // the button, first and second are both modal, and third, made with a parent instead of a
        // position, only keeps the canvas active.
        AsyncOperationWaiting first = manager.CreateNewWaiter(IconPosition.BottomRight, useAlpha: true, isModal: true, [button]);
        AsyncOperationWaiting second = manager.CreateNewWaiter(IconPosition.Invisible, useAlpha: false, isModal: true, null);
        AsyncOperationWaiting third = manager.CreateNewWaiter(Child(Canvas.Transform, 10f, 10f), null)!;
        Assert.True(contexts.HasModalMenuContextSet);
        StepFrames(1);
        AssertRect(new Rect(1800f, 20f, 100f, 60f), (UiRect)first.LoadingIcon!.Transform);
        Assert.False(button.Interactable);
        Assert.True(manager._background.GetComponent<CanvasGroup>()!.BlocksRays);
        Assert.Equal(0.25f, manager._background.Color.A);

        manager.RemoveWaiter(first);
        // The repeated removal must not count against second, which still has to block the rays on
        // its own.
        manager.RemoveWaiter(first);
        Assert.True(button.Interactable);
        Assert.True(manager._background.GetComponent<CanvasGroup>()!.BlocksRays);
        Assert.Equal(0f, manager._background.Color.A);
        manager.RemoveWaiter(second);
        Assert.False(contexts.HasModalMenuContextSet || manager._background.GetComponent<CanvasGroup>()!.BlocksRays);
        Assert.True(Canvas.SceneObject.ActiveSelf);
        manager.RemoveWaiter(third);
        Assert.False(Canvas.SceneObject.ActiveSelf);

        // A wait from an earlier game mode neither blocks the input nor unblocks it.
        AsyncOperationWaiting old = manager.CreateNewWaiter(IconPosition.TopLeft, useAlpha: false, isModal: true, null);
        StepFrames(1);
        AssertRect(new Rect(0f, 1020f, 100f, 60f), (UiRect)old.LoadingIcon!.Transform);
        manager.ClearWaiterContext();
        Assert.False(contexts.HasModalMenuContextSet);
        AsyncOperationWaiting next = manager.CreateNewWaiter(IconPosition.Center, useAlpha: false, isModal: true, null);
        // ClearWaiterContext has already dropped this waiter, so its late removal must leave the
        // modal context that next now holds.
        manager.RemoveWaiter(old);
        Assert.True(contexts.HasModalMenuContextSet);
        manager.RemoveWaiter(next);
        Assert.False(contexts.HasModalMenuContextSet);
        Assert.Null(manager.CreateNewWaiter(null, null));
        ExpectError("Can't create a new waiter without providing valid parent RectTransform.");
    }

    [Fact]
    public void WaitingIndicatorHidesWithItsLastRoutineOrAfterTwoSeconds()
    {
        StaticConstructorAttribute.Initialize();
        var holder = new SceneObject("short wait");
        // The holder stays inactive until both fields are set, so the component first becomes
        // active with its objects in place.
        holder.SetActive(false);
        var indicator = holder.AddComponent<WaitingIndicator>();
        indicator._waitingDisplay = new SceneObject("sign");
        indicator._blockRaycastsPanel = new SceneObject("cover");
        holder.SetActive(true);
        MenuContextManager contexts = MenuContextContainer.Instance.MenuContextManager;
        Assert.Equal((false, false), Shown());

        indicator.DisplayWaiting(Last(0.5f), blockRaycasts: true);
        Assert.True(contexts.HasModalMenuContextSet);
        // The latest call decides about blocking, even while the earlier routine runs, but the
        // sign stays until the longer routine ends. The frame counts fit 60 a second: 85 frames
        // are about 1.42 s and 95 about 1.58 s, on either side of 1.5 s.
        indicator.DisplayWaiting(Last(1.5f), blockRaycasts: false);
        Assert.False(contexts.HasModalMenuContextSet);
        StepFrames(85);
        Assert.Equal((true, false), Shown());
        StepFrames(10);
        Assert.Equal((false, false), Shown());

        // A longer wait is hidden after two seconds, and logs an error.
        indicator.DisplayWaiting(Last(3f), blockRaycasts: true);
        // 115 and 125 frames are about 1.92 s and 2.08 s, around the limit of two seconds.
        StepFrames(115);
        Assert.Equal((true, true), Shown());
        StepFrames(10);
        Assert.Equal((false, false), Shown());
        ExpectError("Coroutine 0 : Last (OnGoing");
        indicator.Show(4f, blockRaycasts: false);
        StepFrames(180);
        // The previous wait's routine has ended in the meantime, which doesn't hide the new wait.
        Assert.Equal((true, false), Shown());

        (bool, bool) Shown() => (indicator._waitingDisplay.ActiveSelf, indicator._blockRaycastsPanel.ActiveSelf);
    }

    private static IEnumerator Last(float seconds)
    {
        yield return new WaitSeconds(seconds);
    }
}
