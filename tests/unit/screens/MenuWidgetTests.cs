/*
 * Checks slide shows, a settings window, a teaser text and a scroll view that stops at steps, all
 * on the canvas of the base class. MakeSlides and MakeSteps build their widgets while inactive, so
 * the fields are set before anything starts. MakeSteps activates its result, but the caller of
 * MakeSlides activates the show or passes it on as a template. Tests then use buttons, dots or
 * scroll positions and step frames until a movement has ended.
 */
using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Tests.Localization;
using Zorvik.Tests.Ui;
using Zorvik.UI;

namespace Zorvik.Tests.Screens;

/// <summary>Tests slide shows, a teaser message and scroll views that stop at steps.</summary>
public sealed class MenuWidgetTests : UiTest
{
    [Fact]
    public void SlideShowSkipsRemovedPagesAndDisablesNextOnTheLast()
    {
        var show = MakeSlides<SlideShowPrefilled>();
        show.SceneObject.SetActive(true);
        int changes = 0;
        show.OnSlideChanged += () => changes++;
        // The numbers refer to the original places. Pages 0 and 2 remain, with one dot for each.
        show.RemoveSlides([1, 3]);
        StepFrames(1);
        show.Show();
        Assert.Equal(2, show._toggleGroup.Transform.ChildCount);
        Assert.Equal("Page 0", Shown());
        Assert.False(show._previousButton.Interactable);
        Assert.True(show._nextButton.Interactable);
        show._nextButton.Clicked.Invoke();
        Assert.Equal("Page 2", Shown());
        Assert.True(show._previousButton.Interactable);
        Assert.False(show._nextButton.Interactable);
        show._toggleGroup.Toggles[0].IsOn = true;
        // The dots follow the remaining pages, so the first one leads to page 0. The three changes
        // are the opening, the click and the dot.
        Assert.Equal(("Page 0", 3), (Shown(), changes));

        string Shown() => Assert.Single(show.m_preFilledPages, static page => page.SceneObject.ActiveSelf).Name;
    }

    [Fact]
    public void SettingsWidgetReopensOnItsLastPage()
    {
        UiRect behind = UiKit.Box(Canvas, "Behind");
        var wrapper = UiKit.Box(Canvas, "Settings").SceneObject.AddComponent<SettingsWidgetWrapper>();
        wrapper._settingsWidgetTemplate = MakeSlides<SettingsWidget>();
        wrapper._parentCanvas = Canvas.Transform;
        wrapper._toDisableDuringDisplay = [behind.SceneObject];
        wrapper.Show();
        // The template is inactive and is not found, so the single result is the widget that the
        // wrapper created.
        SettingsWidget shown = Canvas.GetComponentsInChildren<SettingsWidget>().Single();
        shown._nextButton.Clicked.Invoke();
        Assert.Equal(1, shown.CurrentSlide);
        // The template has four pages, but in the settings widget Next already ends at the second
        // one.
        Assert.False(shown._nextButton.Interactable);
        Assert.False(behind.SceneObject.ActiveSelf);
        wrapper.Hide();
        Assert.Equal((false, true), (shown._modalPanel.ActiveSelf, behind.SceneObject.ActiveSelf));
        // The same widget appears again instead of a new copy, and so it still knows its page.
        wrapper.Show();
        Assert.Equal(1, shown.CurrentSlide);
        Assert.True(shown.m_preFilledPages[1].SceneObject.ActiveSelf);
        Assert.False(behind.SceneObject.ActiveSelf);
    }

    [Fact]
    public void TutorialTeaserFillsPlaceholdersAndRaisesContinueOnce()
    {
        TestTexts.Load();
        UiRect place = UiKit.Box(Canvas, "Teaser");
        var teaser = place.SceneObject.AddComponent<TutorialTeaserMessageMenu>();
        Label words = UiKit.Text(place, UiStyle.Plain, "");
        teaser._message = words.SceneObject.AddComponent<LocalizedRichText>();
        teaser._message.OnTextChanged("", "%%driver%%, now %%what%%");
        int calls = 0;
        // One delegate in a variable, because two separate lambdas would count as different
        // handlers. It is subscribed twice, and one press must still call it once.
        Action goOn = () => calls++;
        teaser.ContinueButtonPressedEvent += goOn;
        teaser.ContinueButtonPressedEvent += goOn;
        // Null leaves the placeholders alone, so the next call can still fill them.
        teaser.ProcessStringReplacement(null);
        teaser.ProcessStringReplacement([("%%driver%%", "Ann"), ("%%what%%", "a duel")]);
        teaser.OnContinueButtonPressed();
        Assert.Equal(("Ann, now a duel", 1), (words.Text, calls));
    }

    [Theory]
    [InlineData(0.6f, 1f, 2)]
    [InlineData(0.6f, -1f, 3)]
    [InlineData(0.95f, -1f, 4)]
    [InlineData(1f, -1f, 4)]
    public void SteppedScrollViewStopsAtAStep(float position, float velocity, int step)
    {
        // Five steps are at 0, 0.25, 0.5, 0.75 and 1. Position 0.6 is between steps 2 and 3: a
        // positive velocity leads back to 2, and a negative one to 3, although 2 is nearer. At 1
        // there is no further step, so 4 stays.
        ScrollRectStepped steps = MakeSteps(5);
        ScrollView view = steps.GetComponent<ScrollView>()!;
        steps.NormalizedPosition = position;
        view.Velocity = new Vector2(velocity * 100f, 0f);
        steps.ValueChange(default);
        steps.OnEndDrag(null!);
        // Enough frames for the movement to the step to finish.
        StepFrames(200);
        Assert.Equal((step, step * 0.25f), (steps.Selected, MathF.Round(steps.NormalizedPosition, 3)));
    }

    [Fact]
    public void SteppedScrollViewReportsAStepWhenItIsReached()
    {
        ScrollRectStepped steps = MakeSteps(3);
        List<int> selections = [];
        steps.SelectionChanged += selections.Add;
        // Jumps there at once and reports nothing, as the list below shows.
        steps.SetSelection(2, animate: false);
        Assert.Equal(1f, steps.NormalizedPosition, 1e-3f);
        // Step 2 is the last, so the selection stays, but the requested callback still reports it.
        steps.GoToNext(raiseCallback: true);
        Assert.Equal(2, steps.Selected);
        StepFrames(200);
        steps.GoToPrevious(raiseCallback: true);
        // The selection of step 1 is not reported yet, because the view has only started to move.
        Assert.Equal([2], selections);
        StepFrames(200);
        Assert.Equal([2, 1], selections);
        // With one step the content is as wide as the window, so there is no distance to scroll,
        // and the selection must still be 0.
        Assert.Equal(0, MakeSteps(1).Selected);
    }

    private T MakeSlides<T>()
        where T : SlideShowPrefilled, new()
    {
        var show = MakeInactive<T>(UiKit.Box(Canvas, "Slides"));
        // The tests show and hide this widget directly, without a popup manager.
        show._handledByPopupManager = false;
        show._modalPanel = UiKit.Box(show, "Panel").SceneObject;
        show.m_preFilledPages = [.. Enumerable.Range(0, 4).Select(i => UiKit.Box(show, $"Page {i}"))];
        show._toggleGroup = UiKit.Box(show, "Dots").SceneObject.AddComponent<ToggleGroup>();
        show._dotAppearance = UiKit.CheckBox(show);
        show._dotsInteractable = true;
        show._previousButton = UiKit.Button(show, "<");
        show._nextButton = UiKit.Button(show, ">");
        return show;
    }

    private static T MakeInactive<T>(UiRect place)
        where T : Component, new()
    {
        // Deactivated before the component is added, so it starts only when the caller has filled
        // its fields and activates the object.
        place.SceneObject.SetActive(false);
        return place.SceneObject.AddComponent<T>();
    }

    private ScrollRectStepped MakeSteps(int count)
    {
        UiRect window = UiKit.Box(Canvas, "Steps").At(UiAnchor.MiddleCenter, 0f, 0f, 200f, 100f);
        window.SceneObject.SetActive(false);
        var view = window.SceneObject.AddComponent<ScrollView>();
        view.Horizontal = true;
        view.Vertical = false;
        // Without inertia the view does not drift after a drag, so the step widget alone decides
        // where it stops.
        view.HasInertia = false;
        // For five steps the content is 1000 wide in a window of 200. It travels 800, so one step
        // is 200 / 800 = 0.25.
        view.Content = UiKit.Box(window, "Content").At(UiAnchor.MiddleLeft, 0f, 0f, count * 200f, 100f);
        for (int i = 0; i < count; i++)
            UiKit.Box(view.Content, $"Step {i}").At(UiAnchor.MiddleLeft, i * 200f, 0f, 200f, 100f);
        var steps = window.SceneObject.AddComponent<ScrollRectStepped>();
        steps._handledByPopupManager = false;
        steps._modalPanel = view.Content.SceneObject;
        window.SceneObject.SetActive(true);
        StepFrames(1);
        return steps;
    }
}
