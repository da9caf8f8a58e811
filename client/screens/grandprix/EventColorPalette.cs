/*
 * Holds authored colours and hands them out through properties that only read them. The values in
 * the code are defaults, with red, green and blue given from 0 to 1.
 */
namespace Zorvik.Kivo.Event.UI;

/// <summary>Colours of seasons and grands prix by status.</summary>
public sealed class EventColorPalette : DataAsset
{
    [Authored]
    internal Color _ownSeasonPass = new(0.11f, 0.19f, 0.33f);

    [Authored]
    internal Color _lackSeasonPass = new(0.28f, 0.37f, 0.49f);

    [Authored]
    internal Color _liveEventColor = new(1f, 0f, 0f);

    /// <summary>
    /// Has the same default as _lackSeasonPass, but changing one doesn't change the other.
    /// </summary>
    [Authored]
    internal Color _openEventColor = new(0.28f, 0.37f, 0.49f);

    [Authored]
    internal Color _comingSoonEventColor = new(0.6f, 0.6f, 0.6f);

    /// <summary>
    /// Independent of _liveEventColor, despite the same default.
    /// </summary>
    [Authored]
    internal Color _actionButtonEnableColor = new(1f, 0f, 0f);

    [Authored]
    internal Color _placeholder = Color.White;

    public Color OwnSeasonPass => _ownSeasonPass;
    public Color LackSeasonPass => _lackSeasonPass;
    public Color LiveEventColor => _liveEventColor;
    public Color OpenEventColor => _openEventColor;
    public Color ComingSoonEventColor => _comingSoonEventColor;
    public Color ActionButtonEnableColor => _actionButtonEnableColor;
    public Color PlaceHolder => _placeholder;
}
