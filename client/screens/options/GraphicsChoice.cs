using Zorvik.Graphics;

namespace Zorvik.UI;

/// <summary>Selects the graphics quality on this computer: automatic or one of the fixed levels.</summary>
public sealed class GraphicsChoice : Component
{
    public const string TextPrefix = "OPTIONS_GRAPHICS_";

    public static readonly GraphicsQualityMode[] Modes =
    [
        GraphicsQualityMode.AutomaticOrDefault,
        GraphicsQualityMode.Low,
        GraphicsQualityMode.Medium,
        GraphicsQualityMode.High,
        GraphicsQualityMode.VeryHigh,
    ];

    [Authored]
    internal LocalizedRichText _value = null!;

    /// <summary>Bound to the button. Selects the next mode.</summary>
    public void OnPressed()
    {
        if (GraphicsQualityManager.TryGetInstance is not { } graphics)
            return;
        graphics.ChosenMode = Modes[(Array.IndexOf(Modes, graphics.ChosenMode) + 1) % Modes.Length];
        // The new mode has reset vertical sync, so the battery saving option must be applied again.
        GameManager.TryGetInstance?.PlayerProfile?.PreferencesProfile.UpdateBatteryEconomy();
        Show();
    }

    protected override void OnEnable() => Show();

    private void Show()
    {
        GraphicsQualityMode chosen = GraphicsQualityManager.TryGetInstance?.ChosenMode ?? GraphicsQualityMode.AutomaticOrDefault;
        // Earlier versions also offered Q6, which looks the same as VeryHigh.
        _value.SetUniqueId(TextPrefix + (chosen == GraphicsQualityMode.Q6 ? GraphicsQualityMode.VeryHigh : chosen));
    }
}
