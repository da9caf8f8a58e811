/*
 * Checks how a resolution is limited, how a change is announced and what the developer button
 * does. The manager's event and the screen size are static, so the tests set the size they need
 * and remove their listener at the end.
 */
using Zorvik.Graphics;

namespace Zorvik.Tests.Render;

/// <summary>The resolution at which the game draws.</summary>
public sealed class ResolutionTests : GameTest
{
    /// <summary>
    /// Both sides are scaled by the same factor and the result is cut to whole pixels: 720 x 1280
    /// is too high by 1080 / 1280 = 0.84375, and 720 * 0.84375 = 607.5 becomes 607. A size within
    /// the limits is unchanged.
    /// </summary>
    [Theory]
    [InlineData(3200, 1800, 1920, 1080, 1920, 1080)]
    [InlineData(720, 1280, 1920, 1080, 607, 1080)]
    [InlineData(1920, 1080, 1920, 1080, 1920, 1080)]
    public void ClampResolutionKeepsTheAspectRatio(int width, int height, int mostWidth, int mostHeight, int newWidth, int newHeight)
    {
        Resolution clamped = GraphicsQualityManager.ClampResolution(new Resolution(width, height, 60), mostWidth, mostHeight);
        Assert.Equal((newWidth, newHeight), (clamped.Width, clamped.Height));
    }

    [Fact]
    public void ResolutionChangeIsReportedAfterTwoFrames()
    {
        var manager = new SceneObject("Quality", typeof(GraphicsQualityManager));
        // Without quality profiles, the manager logs errors.
        ClearErrors();
        List<Resolution> heard = [];
        Action<Resolution> listener = heard.Add;
        GraphicsQualityManager.ResolutionChangeHandle += listener;
        // The listener is added twice on purpose: it must still be called only once, as
        // Assert.Single checks below.
        GraphicsQualityManager.ResolutionChangeHandle += listener;
        // Applying the size that the screen already has must not be reported.
        GraphicsQualityManager.ApplyResolution(Screen.Width, Screen.Height);
        StepFrames(3);
        Assert.Empty(heard);

        GraphicsQualityManager.ApplyResolution(800, 600);
        GameLoop.Step();
        Assert.Empty(heard);
        GameLoop.Step();
        Assert.Equal((800, 600), (Assert.Single(heard).Width, heard[0].Height));
        GraphicsQualityManager.ResolutionChangeHandle -= listener;
        manager.SetActive(false);
    }

    [Fact]
    public void DeveloperButtonRaisesTheResolutionByTenPercent()
    {
        Screen.SetSize(1000, 500);
        var modifier = new SceneObject("Developers").AddComponent<ResolutionModifier>();
        Scenes.FindComponents<Button>()[0].OnSubmit(new EventData(null));
        Assert.Equal((1100, 550), (Screen.Width, Screen.Height));
        // Disabling the modifier must also remove the button that it created.
        modifier.Enabled = false;
        Assert.Empty(Scenes.FindComponents<Button>());
    }
}
