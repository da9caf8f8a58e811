/*
 * Fills one day of a calendar strip: Init shows the end marker on the last day, writes the day
 * number and picks the text colour. It leaves the start marker as it is; callers can reach that
 * through StartDayObject.
 */
using System.Globalization;

namespace Zorvik.UI;

/// <summary>A day on the strip of a calendar.</summary>
public sealed class CalendarDayMark : Component
{
    [Authored]
    internal SceneObject _startDayObject = null!;

    [Authored]
    internal SceneObject _endDayObject = null!;

    /// <summary>Text with the placeholder "%%count%%".</summary>
    [Authored]
    internal LocalizedRichText? _dayText;

    [Authored]
    internal Color _currentDayTextColor = Color.White;

    [Authored]
    internal Color _otherDayTextColor = Color.White;

    public SceneObject StartDayObject => _startDayObject;
    public SceneObject EndDayObject => _endDayObject;
    public LocalizedRichText? DayText => _dayText;
    public Color CurrentDayTextColor => _currentDayTextColor;
    public Color OtherDayTextColor => _otherDayTextColor;

    public void Init(int dayNumber, bool isLastDay, bool isCurrentDay)
    {
        _endDayObject.SetActive(isLastDay);
        // The end marker is already set by now, so a mark without a text still shows it.
        if (_dayText == null)
            return;
        _dayText.AddReplacementString("%%count%%", dayNumber.ToString(CultureInfo.InvariantCulture));
        if (_dayText.Label is { } label)
            label.Color = isCurrentDay ? _currentDayTextColor : _otherDayTextColor;
    }
}
