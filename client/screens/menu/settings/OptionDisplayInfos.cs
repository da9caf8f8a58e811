using Zorvik.Localization;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The name and icon of an option.</summary>
[Storable]
public sealed class OptionDisplayInfos
{
    [Authored]
    internal LocalizedString _label = new();

    [Authored]
    internal Sprite? _icon;

    public LocalizedString Label => _label;
    public Sprite? Icon => _icon;
}
