using Zorvik.UI;

namespace Zorvik.Kivo.Debug;

/// <summary>Removes the slider for car power from old developer levels. The <see cref="DeveloperDesk"/> has replaced the slider.</summary>
public sealed class DebugDataManager : Singleton<DebugDataManager>
{
    [Authored(Optional = true)] internal Slider? _carPowerSettingsSlider;
    [Authored(Optional = true)] internal Label? _carPowerText;

    protected override void OnWake()
    {
        base.OnWake();
        (_carPowerSettingsSlider, _carPowerText) = (null, null);
        Destroy(SceneObject);
    }
}
