using Zorvik.Graphics;

namespace Zorvik.UI;

/// <summary>How good the pictures are: the player's choice for this machine, or the game's own.</summary>
public sealed class GraphicsChoice : Component
{
    public const string TextPrefix = "OPTIONS_GRAPHICS_";

    public static readonly GraphicsQualityMode[] Modes =
    [
        GraphicsQualityMode.AutomaticOrDefault, GraphicsQualityMode.Low, GraphicsQualityMode.Medium, GraphicsQualityMode.High, GraphicsQualityMode.VeryHigh, GraphicsQualityMode.Q6,
    ];

    [Authored] internal LocalizedRichText _value = null!;

    /// <summary>Bound to the button: the next one.</summary>
    public void OnPressed()
    {
        if (GraphicsQualityManager.TryGetInstance is not { } graphics) return;
        graphics.ChosenMode = Modes[(Array.IndexOf(Modes, graphics.ChosenMode) + 1) % Modes.Length];
        // Each mode has a pace of its own.
        GameManager.TryGetInstance?.PlayerProfile?.PreferencesProfile.UpdateBatteryEconomy();
        Show();
    }

    protected override void OnEnable() => Show();

    private void Show() => _value.SetUniqueId(TextPrefix + (GraphicsQualityManager.TryGetInstance?.ChosenMode ?? GraphicsQualityMode.AutomaticOrDefault));
}
