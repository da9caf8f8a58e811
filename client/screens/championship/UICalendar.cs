/*
 * Lays out a period as a scrolling strip with one mark per day, one tile per entry and a playhead
 * at the current time. Init works in a fixed order, because the playhead and the scroll position
 * depend on the content's length once marks and tiles are in it. Marks and playhead are only ever
 * added, so ResetCalendar has to run before a calendar is filled again. The stored dates are the
 * scale on which FindRatio turns a date into a position, for Init as well as for GoToTile.
 * Subclasses can replace the steps for marks and tiles.
 */
namespace Zorvik.UI;

/// <summary>A strip of days with tiles and a marker at the current time.</summary>
public class UICalendar : UiBehaviour
{
    [Authored]
    internal ScrollRectTiles _tilesScrollRect = null!;

    [Authored]
    internal Tile _tileTemplate = null!;

    [Authored]
    internal CalendarDayMark? _dayMarkTemplate;

    [Authored]
    internal UiRect? _dayMarksContainer;

    [Authored]
    internal UiRect? _playheadTemplate;

    [Authored]
    internal UiRect? _playheadContainer;

    /// <summary>Initial position of the current time in the visible part, from 0 at the start to 1 at the end.</summary>
    [Authored]
    internal float _currentTimePosition;

    private readonly List<CalendarDayMark> _dayMarks = [];
    private UiRect? _playhead;
    /// <summary>
    /// The two extreme values mean that no period has been set, as IsUnset checks.
    /// </summary>
    private DateTime _startDate = DateTime.MinValue;
    private DateTime _endDate = DateTime.MaxValue;

    public ScrollRectTiles TilesScrollRect => _tilesScrollRect;
    public List<CalendarDayMark> DayMarks => _dayMarks;
    public UiRect? DayMarksContainer => _dayMarksContainer;

    private UiAxis Axis => _tilesScrollRect.GetPrincipalScrollAxis();

    /// <summary>Shows the days and tiles between two dates in UTC. Does nothing if one of the dates is unset.</summary>
    public virtual void Init(DateTime startDate, DateTime endDate, List<Tile.TileParameters> tilesParameters)
    {
        if (IsUnset(startDate) || IsUnset(endDate))
            return;
        _startDate = startDate;
        _endDate = endDate;
        SetupDayMarks(startDate, endDate);
        InitTiles(tilesParameters);
        float ratio = FindRatio(ZorvikTime.UtcNow);
        PlacePlayhead(ratio);
        PlaceContentToCurrentTime(ratio);
    }

    public virtual void ResetCalendar()
    {
        // A mark may already have been destroyed along with its parent, hence the test.
        foreach (CalendarDayMark mark in _dayMarks)
            if (mark != null)
                Destroy(mark.SceneObject);
        _dayMarks.Clear();
        if (_playhead != null)
            Destroy(_playhead.SceneObject);
        _playhead = null;
        if (_tilesScrollRect != null)
            _tilesScrollRect.ResetContent();
    }

    /// <summary>Returns the tiles that are active now.</summary>
    public List<TimedTile> GetCurrentTiles()
    {
        if (_tilesScrollRect == null)
            return [];
        // Plain tiles have no time state and are left out.
        IEnumerable<TimedTile> tiles = _tilesScrollRect.GetAllTiles().OfType<TimedTile>();
        return [.. tiles.Where(static tile => tile.CurrentTimeState == TimedTile.TimeState.Active)];
    }

    /// <summary>Scrolls the centre of the tile to <see cref="_currentTimePosition"/>.</summary>
    public void GoToTile(TimedTile tile)
    {
        // Half the duration is added to the start, as two dates can't be added. A tile from 10:00
        // to 14:00 is centred on 12:00.
        if (!IsUnset(_startDate) && !IsUnset(_endDate))
            PlaceContentToCurrentTime(FindRatio(tile.StartDate.AddTicks((tile.EndDate - tile.StartDate).Ticks / 2)));
    }

    /// <summary>
    /// Returns null without a template, and AddDayMarks then goes on to the next day. The caller
    /// has to place the mark.
    /// </summary>
    public CalendarDayMark? InstantiateDayMark(UiAxis axis, int dayNumber, bool isLastDay, bool isCurrentDay, float tileSize)
    {
        if (_dayMarkTemplate == null)
            return null;
        CalendarDayMark mark = Clone(_dayMarkTemplate);
        mark.SceneObject.SetActive(true);
        (mark.Transform as UiRect)?.SetSize(axis, tileSize);
        mark.Init(dayNumber, isLastDay, isCurrentDay);
        return mark;
    }

    protected virtual void SetupDayMarks(DateTime timelineStart, DateTime timelineEnd) =>
        AddDayMarks(timelineStart, timelineEnd, daysBefore: 0);

    /// <param name="daysBefore">Number of days after which the count restarts at 1.</param>
    protected void AddDayMarks(DateTime timelineStart, DateTime timelineEnd, int daysBefore)
    {
        // A day that has only begun still gets a mark: 6.25 days give 7.
        int days = (int)Math.Ceiling((timelineEnd - timelineStart).TotalDays);
        // Index of the current day, counted in full days since the start. After 1.5 days it is 1.
        // Before the start it is negative and after the end it is too large, so no mark is
        // highlighted.
        int today = (int)Math.Floor((ZorvikTime.UtcNow - timelineStart).TotalDays);
        // Marks take the size that the scroll rect uses for this number of days, so that they line
        // up with the tiles. Without such an entry the default size applies.
        float size =
            (_tilesScrollRect.GetTileLengthParameters(days)?.TileSizeCoefficient ?? 1f)
            * _tilesScrollRect.TileGridTemplate.DefaultTileAxisSize;
        for (int i = 0; i < days; i++)
        {
            // With daysBefore 2, the indices 0, 1, 2 and 3 become the numbers 1, 2, 1 and 2. With
            // 0 the numbers simply start at 1.
            int dayNumber = i < daysBefore ? i + 1 : i - daysBefore + 1;
            if (InstantiateDayMark(Axis, dayNumber, i + 1 == days, i == today, size) is not { } mark)
                continue;
            _tilesScrollRect.AddContent(mark.Transform as UiRect, Axis, size * i, _dayMarksContainer);
            _dayMarks.Add(mark);
        }
    }

    protected virtual void InitTiles(List<Tile.TileParameters> tilesParameters)
    {
        var tiles = new List<Tile>(tilesParameters.Count);
        foreach (Tile.TileParameters parameters in tilesParameters)
        {
            tiles.Add(InitTile(parameters));
            // The parameters are used up once the tile has read them, so a caller must build a new
            // list for each Init.
            parameters.Destroy();
        }
        _tilesScrollRect.AddTiles(tiles, knownStarts: true);
    }

    protected virtual Tile InitTile(Tile.TileParameters tileParameters)
    {
        Tile tile = Clone(_tileTemplate);
        tile.SceneObject.SetActive(true);
        tile.Init(tileParameters);
        return tile;
    }

    private static bool IsUnset(DateTime date) => date == DateTime.MinValue || date == DateTime.MaxValue;

    /// <summary>Returns the position of a date in the calendar, from 0 at the start to 1 at the end.</summary>
    private float FindRatio(DateTime date)
    {
        // An empty period gives 0 instead of a division by zero. Dates outside the period are
        // clamped: in a period of 10 days, day 2.5 gives 0.25 and day 12 gives 1.
        double length = (_endDate - _startDate).TotalDays;
        return length > 0d ? Maths.Clamp01((float)((date - _startDate).TotalDays / length)) : 0f;
    }

    private void PlacePlayhead(float ratio)
    {
        if (_playheadTemplate == null || _tilesScrollRect.Content is not { } content)
            return;
        _playhead = Clone(_playheadTemplate);
        _playhead.SceneObject.SetActive(true);
        // The ratio is applied to the content's length, so 0.25 of a strip 1000 long puts the
        // playhead at 250.
        _tilesScrollRect.AddContent(_playhead, Axis, GetLength(content) * ratio, _playheadContainer);
    }

    /// <summary>Scrolls a date to <see cref="_currentTimePosition"/>, unless the whole content is visible.</summary>
    private void PlaceContentToCurrentTime(float ratio)
    {
        if (_tilesScrollRect.Content is not { } content || _tilesScrollRect.Viewport is not { } window)
            return;
        float length = GetLength(content);
        float seen = GetLength(window);
        // Scroll positions run over the hidden part only. With length 1000, 200 visible, ratio 0.5
        // and _currentTimePosition 0.5, the result is (500 - 100) / 800 = 0.5. Near the ends the
        // value is clamped, so the strip never scrolls past its content. Equal lengths would
        // divide by zero and are handled apart.
        float position = length == seen ? 0f : Maths.Clamp01((length * ratio - _currentTimePosition * seen) / (length - seen));
        if (Axis == UiAxis.Vertical)
            _tilesScrollRect.VerticalNormalizedPosition = position;
        else
            _tilesScrollRect.HorizontalNormalizedPosition = position;
    }

    private float GetLength(UiRect rect) => Axis == UiAxis.Horizontal ? rect.Rect.Width : rect.Rect.Height;
}
