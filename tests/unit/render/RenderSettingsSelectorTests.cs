/*
 * Checks that a look chosen through a static option replaces a level's default render settings
 * when the level becomes active. The constructor builds an inactive level with the "Day" look
 * inside, and the test adds the selector, fills its options, sets the static choice and only then
 * activates the level. The choice is reset straight afterwards, so it can't reach another test.
 */
using Zorvik.Rendering;

namespace Zorvik.Tests.Render;

/// <summary>An alternative look for a level, selected before the level is loaded.</summary>
public sealed class RenderSettingsSelectorTests : GameTest
{
    private readonly SceneObject _level = new("Level");
    private readonly SceneObject _day = MakeLook("Day", 20f);

    public RenderSettingsSelectorTests()
    {
        _level.SetActive(false);
        _day.Transform.SetParent(_level.Transform);
    }

    /// <summary>
    /// -1 means no choice and gives no error. Option 4 isn't in the list, and option 5 has no
    /// template: both report an error and keep the default look.
    /// </summary>
    [Theory]
    [InlineData(-1, null)]
    [InlineData(3, null)]
    [InlineData(4, "No render settings option matching option 4 found")]
    [InlineData(5, "Render settings option or its render settings inside is null")]
    public void SelectedRenderSettingsReplaceTheDefaultAndKeepItsSun(int selected, string? error)
    {
        var selector = _level.AddComponent<RenderSettingsSelector>();
        selector._defaultRenderSettings = _day;
        SceneObject night = MakeLook("Night", 80f);
        // Index 3 occurs twice. The first entry must win, as the second has no template.
        selector._renderSettingsOptions =
        [
            new() { _optionIndex = 3, _renderSettingsContainerTemplate = night },
            new() { _optionIndex = 3 },
            new() { _optionIndex = 5 },
        ];
        RenderSettingsSelector.SetSelectedRenderSettingsOption(selected);
        _level.SetActive(true);
        RenderSettingsSelector.ResetSelectedRenderSettingsOption();
        if (error is not null)
            ExpectError(error);
        ClearErrors();
        // The default look counts as destroyed only after a frame, so the check needs this step.
        GameLoop.Step();
        Assert.Equal(selected == 3, _day == null);
        if (selected != 3)
            return;
        RenderSettings look = _level.GetComponentInChildren<RenderSettings>()!;
        // The night look was made with a turn of 80, so 20 shows that it took over the direction
        // of the day's sun, for the light and the sky alike.
        Assert.Equal(20f, look.Transform.EulerAngles.Y, 2);
        Assert.Equal(20f, look.SkydomeRotation.Y, 2);
    }

    private static SceneObject MakeLook(string name, float turn)
    {
        var look = new SceneObject(name, typeof(Light), typeof(RenderSettings));
        look.Transform.EulerAngles = new Vector3(30f, turn, 0f);
        return look;
    }
}
