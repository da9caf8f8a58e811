/*
 * Checks how the next control is chosen for a direction, how a group switches the navigation of
 * its controls off and on, and how a sliding panel turns round. The scores are computed without
 * any scene. The other two tests build small object trees and step frames, because some of the
 * results only appear after an update.
 */
using Zorvik.Inputs;
using Zorvik.UI;

namespace Zorvik.Tests.Ui;

public sealed class NavigationTests : GameTest
{
    /// <summary>Two controls lie around the selected control, and the player moves right.</summary>
    /// <param name="expected">The index of the control that gets selected, or -1 for none.</param>
    /// <param name="scale">A negative value negates <paramref name="otherX"/>. Other values have no effect.</param>
    [Theory]
    [InlineData(0, 5f, 0f, 1f, 0f, -1f)]
    [InlineData(1, 3f, 3f, 4f, 0f, 9f)]
    [InlineData(0, 2f, 0.5f, 4f, 0f, 9f)]
    [InlineData(-1, 0f, 5f, -3f, 0f, 9f)]
    [InlineData(-1, 0f, 0f, 0.1f, 2f, 9f)]
    public void NavigationScorePrefersNearControlsAhead(int expected, float x, float y, float otherX, float otherY, float scale)
    {
        var settings = DataAsset.Create<FocusableNavigationSettings>();
        Vector3[] ways = [new(x, y, 0f), scale < 0f ? new Vector3(-otherX, otherY, 0f) : new Vector3(otherX, otherY, 0f)];
        float[] scores = [.. ways.Select(way => settings.ComputeScore(Vector3.Right, way))];
        // For -1 the highest score has to be exactly 0, so a control behind, at a right angle or
        // nearly so must not score above 0: (0.1, 2) is about 87 degrees off. Distance and angle
        // both count, as (4, 0) beats (3, 3) but loses to (2, 0.5).
        Assert.Equal(expected, scores.Max() == 0f ? -1 : Array.IndexOf(scores, scores.Max()));
    }

    [Fact]
    public void ReenabledNavigationGroupRestoresTheModesOfItsControls()
    {
        new SceneObject("devices").AddComponent<ZorvikInputManager>();
        StepFrames(2);
        var group = new SceneObject("group", typeof(UiRect));
        // The mode is set before the button joins the group, so even a disabled group meets a
        // control that still has its own mode to remember.
        Button Add(NavigationMode mode)
        {
            var button = new SceneObject("button", typeof(UiRect)).AddComponent<Button>();
            UINavigationUtils.SetNavigationModeToSelectable(button, mode);
            button.Transform.SetParent(group.Transform);
            return button;
        }

        Button first = Add(NavigationMode.Horizontal);
        Button second = Add(NavigationMode.None);
        var navigation = group.AddComponent<UINavigationGroup>();
        navigation.DisableNavigation();
        Button late = Add(NavigationMode.Vertical);
        // Gives the group a frame to switch off the button that was added after DisableNavigation.
        StepFrames(1);
        Assert.All([first, second, late], static button => Assert.Equal(NavigationMode.None, button.Navigation.Mode));
        navigation.EnableNavigation();
        Assert.Equal(
            [NavigationMode.Horizontal, NavigationMode.None, NavigationMode.Vertical],
            new[] { first, second, late }.Select(static button => button.Navigation.Mode)
        );
    }

    [Fact]
    public void RectTranslatorReversesFromItsCurrentPosition()
    {
        var panel = new SceneObject("panel", typeof(UiRect));
        // The panel stays inactive until the fields are set and Play was called.
        panel.SetActive(false);
        var slide = panel.AddComponent<RectTranslator>();
        slide._rect = (UiRect)panel.Transform;
        slide._totalTime = 1f;
        slide._endRelativePosition = new Vector3(0f, -100f, 0f);
        var ends = new List<bool>();
        slide.AnimFinished += ends.Add;
        // The animation is started before the panel is shown for the first time.
        slide.Play();
        panel.SetActive(true);
        StepFrames(30);
        Assert.InRange(slide.Rect.AnchoredPosition.Y, -52f, -48f);
        // The way back starts near -50 and keeps the speed of 100 per second, so 15 frames later
        // the panel is near -25.
        slide.PlayBack();
        StepFrames(15);
        Assert.InRange(slide.Rect.AnchoredPosition.Y, -27f, -23f);
        StepFrames(17);
        Assert.Equal((0f, true), (slide.Rect.AnchoredPosition.Y, slide.IsStateBegin()));
        // Play was interrupted and reports no end. Only the way back does, with false.
        Assert.Equal([false], ends);
    }
}
