using Zorvik.Inputs;
using Zorvik.Localization;

/// <summary>Replaces the names of commands in a text with icons of the device's buttons.</summary>
public sealed class TextReplacer : Component
{
    [Authored]
    internal bool _replaceCommandsByIcons = true;

    /// <summary>The device whose buttons are shown; null for the main one.</summary>
    public InputDevice? InputDevice { get; set; }

    public string ReplaceText(string text) => _replaceCommandsByIcons ? LocalizationTools.ReplaceCommands(text, InputDevice) : text;

    protected override void OnDestroy() => InputDevice = null;
}
