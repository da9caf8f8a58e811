using Zorvik.Inputs;
using Zorvik.Localization;

/// <summary>Lets the text beside it show the buttons that it names as pictures of the player's device.</summary>
public sealed class TextReplacer : Component
{
    [Authored] internal bool _replaceCommandsByIcons = true;

    /// <summary>The device whose buttons are shown; the main one when there is none.</summary>
    public InputDevice? InputDevice { get; set; }

    public string ReplaceText(string text) => _replaceCommandsByIcons ? LocalizationTools.ReplaceCommands(text, InputDevice) : text;

    protected override void OnDestroy() => InputDevice = null;
}
