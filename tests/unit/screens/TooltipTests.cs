/*
 * Tests tooltips that open at the press of a button, and the variant that asks for confirmation
 * first. Add builds each bubble, and a step of the game loop lets it start up before its button is
 * pressed.
 */
using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Tests.Screens;

/// <summary>Tooltips, and the tooltip that asks for confirmation.</summary>
public sealed class TooltipTests : EngineTest
{
    [Fact]
    public void OnlyOneTooltipIsOpenUntilTheNextTouch()
    {
        TooltipBubble first = Add<TooltipBubble>();
        TooltipBubble second = Add<TooltipBubble>();
        GameLoop.Step();
        first._button!.Clicked.Invoke();
        second._button!.Clicked.Invoke();
        // The second press has no effect while the first tooltip is open; it doesn't replace it.
        Assert.Equal((true, false), (first._insetGo!.ActiveSelf, second._insetGo!.ActiveSelf));
        // The touch lies on no particular button. Any new finger closes the open tooltip, after
        // which the other can open.
        InputDriver.PutFinger(1, new Vector2(5f, 5f));
        StepFrames(2);
        Assert.False(first._insetGo.ActiveSelf);
        second._button.Clicked.Invoke();
        Assert.True(second._insetGo.ActiveSelf);
        // A tooltip whose page was left doesn't keep others closed.
        second.SceneObject.SetActive(false);
        first._button.Clicked.Invoke();
        Assert.True(first._insetGo.ActiveSelf);
    }

    [Fact]
    public void ConfirmTooltipButtonConfirmsOnceThenActsAsUsual()
    {
        var question = Add<TooltipBubbleConfirm>();
        int usual = 0;
        int confirmed = 0;
        question._button!.Clicked.AddListener(() => usual++);
        GameLoop.Step();
        // With waitForNextTouchInput off, the very next press can confirm, without a touch in
        // between.
        question.WaitForConfirm(() => confirmed++, waitForNextTouchInput: false);
        question._button.Clicked.Invoke();
        question._button.Clicked.Invoke();
        // The first press confirms and closes the tooltip without reaching the usual listener. The
        // second press reaches only that listener, so both counts are 1.
        Assert.Equal((1, 1, false), (usual, confirmed, question._insetGo!.ActiveSelf));
    }

    /// <summary>
    /// The button and the hidden inset are assigned before the caller steps the game loop, so the
    /// bubble finds them when it starts.
    /// </summary>
    private static T Add<T>()
        where T : TooltipBubble, new()
    {
        var bubble = new SceneObject("Mark").AddComponent<T>();
        bubble._button = bubble.SceneObject.AddComponent<Button>();
        (bubble._insetGo = new SceneObject("Inset")).SetActive(false);
        return bubble;
    }
}
