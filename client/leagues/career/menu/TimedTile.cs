/*
 * Places a tile on a timeline and shows one of three looks, depending on whether the current UTC
 * time is before, within or after its dates. Init stores the dates, derives the state once, and
 * uses that same value for the texts and the switchers. The time text is written at that moment;
 * no code in this class refreshes it afterwards.
 */
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>A tile whose start and end are server times. Displays the time until its start or end.</summary>
public class TimedTile : Tile
{
    public enum TimeState
    {
        /// <summary>
        /// The numbers are positions in _timedStateTexts and the values passed to the switchers, so
        /// reordering them means reordering the authored data too.
        /// </summary>
        Active = 0,
        Finished = 1,
        NotBegun = 2,
        Count = 3,
    }

    [Authored]
    internal MultiSwitcher?[] _switchers = [];

    /// <summary>One text per state. Ignored if the number of texts is different.</summary>
    [Authored(isOptional: true)]
    internal LocalizedRichText?[] _timedStateTexts = new LocalizedRichText?[(int)TimeState.Count];

    /// <summary>
    /// Until Init sets real dates, these limits make the tile count as active.
    /// </summary>
    private DateTime _startDate = DateTime.MinValue;
    private DateTime _endDate = DateTime.MaxValue;

    public DateTime StartDate => _startDate;
    public DateTime EndDate => _endDate;
    public bool HasBegun => ZorvikTime.UtcNow >= _startDate;
    public bool IsFinished => ZorvikTime.UtcNow > _endDate;
    /// <summary>
    /// Both ends belong to the active time. With a tile from 10:00 to 12:00, exactly 10:00 and
    /// exactly 12:00 are Active, and the first tick after 12:00 is Finished.
    /// </summary>
    public TimeState CurrentTimeState =>
        !HasBegun ? TimeState.NotBegun
        : IsFinished ? TimeState.Finished
        : TimeState.Active;

    public virtual void Init(float tileStart, float tileLength, DateTime startDate, DateTime endDate)
    {
        Init(tileStart, tileLength);
        _startDate = startDate;
        _endDate = endDate;
        TimeState state = CurrentTimeState;
        RefreshTexts(state);
        foreach (MultiSwitcher? switcher in _switchers)
            if (switcher != null)
                switcher.Switch((int)state);
    }

    private void RefreshTexts(TimeState state)
    {
        // Checked before anything is hidden, so an array of the wrong length leaves its texts
        // untouched.
        if (_timedStateTexts.Length != (int)TimeState.Count)
            return;
        foreach (LocalizedRichText? text in _timedStateTexts)
            if (text != null)
                text.SceneObject.SetActive(false);
        if (_timedStateTexts[(int)state] is not { } shown || shown == null)
            return;
        TimeSpan span = state switch
        {
            TimeState.Active => _endDate - ZorvikTime.UtcNow,
            TimeState.NotBegun => _startDate - ZorvikTime.UtcNow,
            _ => TimeSpan.Zero,
        };
        shown.SceneObject.SetActive(true);
        shown.AddReplacementString("%%time%%", LocalizationTools.FormatDDHHMMSS(span, LocalizationTools.TimeSeparator.Space));
    }
}
