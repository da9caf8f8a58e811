using Zorvik.Localization;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>What one value of a setting is called, and its picture.</summary>
[Storable]
public sealed class OptionDisplayInfos
{
    [Authored] internal LocalizedString _label = new();
    [Authored(Optional = true)] internal Sprite? _icon;

    public LocalizedString Label => _label;
    public Sprite? Icon => _icon;
}
