using Zorvik.UI;

namespace Zorvik.Kivo.Debug;

/// <summary>
/// Removes itself from old developer levels, where it managed a slider for car power. The <see cref="DeveloperDesk"/> has replaced the slider.
/// </summary>
public sealed class DebugDataManager : Singleton<DebugDataManager>
{
    [Authored]
    internal Slider? _carPowerSettingsSlider;

    [Authored]
    internal Label? _carPowerText;

    protected override void OnWake()
    {
        base.OnWake();
        _carPowerSettingsSlider = null;
        _carPowerText = null;
        Destroy(SceneObject);
    }
}
