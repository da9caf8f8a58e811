using Zorvik.Localization;

namespace Zorvik.Kivo.Race.UI;

public enum HUDMessageType
{
    CornerCut = 0,
    WrongWay = 1,
    Contact = 2,
    DRSEnabled = 3,
    SpeedTrap = 4,
    ManualGears = 5,
    AutomaticGears = 6,
    RivalOut = 7,
    RivalDisconnected = 8,
    RivalLeft = 9,
    Stuck = 10,
}

/// <summary>The text and colours of one type of message.</summary>
[Storable]
public sealed class HUDMessageConfig
{
    [Authored]
    internal HUDMessageType _type;

    [Authored]
    internal LocalizedString _text = new();

    [Authored]
    internal Sprite? _icon;

    [Authored]
    internal Color _iconBGColor = Color.White;

    [Authored]
    internal Color _textBGColor = Color.White;

    public HUDMessageType Type => _type;
    public LocalizedString Text => _text;
    public Sprite? Icon => _icon;
    public Color IconBGColor => _iconBGColor;
    public Color TextBGColor => _textBGColor;
}
