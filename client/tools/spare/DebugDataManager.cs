using Zorvik.UI;

namespace Zorvik.Kivo.Debug;

/// <summary>Where levels of developers still hold a slider for the power of cars, it goes: <see cref="DeveloperDesk"/> has its place.</summary>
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
