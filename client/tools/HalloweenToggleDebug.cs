/*
 * Selects the Halloween render settings while a toggle is on and drops that choice when it is off;
 * the object hides itself in its first frame, so other code has to activate it before use.
 */
using Zorvik.Rendering;
using Zorvik.UI;

namespace Zorvik.Kivo.Debug;

/// <summary>Lets developers switch the next level to its Halloween look.</summary>
public sealed class HalloweenToggleDebug : Component
{
    [Authored]
    internal Label _toggleText = null!;

    public void ToggleHalloweenMode(bool isOn)
    {
        if (_toggleText != null)
            _toggleText.Text = isOn ? "Halloween" : "Default";
        if (isOn)
            RenderSettingsSelector.SetSelectedRenderSettingsOption((int)KivoWeather.HalloweenEvent);
        else
            RenderSettingsSelector.ResetSelectedRenderSettingsOption();
    }

    protected override void OnFirstFrame() => SceneObject.SetActive(false);
}
