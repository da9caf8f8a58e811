/*
 * Moves cursors along a band of points and draws each one's bar. InitValue puts a cursor at rest,
 * ChangeValue only gives it a new goal, and OnFrame moves the cursors towards their goals once
 * StartAnimationPoints has been called. Every change of a value goes through Place, which keeps
 * _maxValue at least as large as the goal, and every arrival goes through Arrive, which tells the
 * listeners.
 */
namespace Zorvik.Kivo.Leaderboards;

/// <summary>A band of points with cursors on it. They run from what is known to what is new once somebody starts them.</summary>
public abstract class FriezeWidget : Component
{
    private const int None = -1;

    [Authored] internal List<CursorContainer> _cursorArray = [];

    /// <summary>The points at the right end of the band; more make it longer.</summary>
    [Authored] internal float _maxValue = 1f;

    /// <summary>
    /// Never goes back to false, so a goal set after the start is run to at once.
    /// </summary>
    private bool _isStartAnimationPoint;

    /// <summary>Points a second.</summary>
    public float NbValueIncrementSec { get; set; } = 1f;

    public void InitValue(float value, int indexCursor)
    {
        if (Find(indexCursor) is { } cursor) Place(cursor, value, value);
    }

    /// <summary>Where the cursor is to go.</summary>
    public void ChangeValue(float value, int indexCursor)
    {
        if (Find(indexCursor) is { } cursor) Place(cursor, cursor.Value, value);
    }

    public void StartAnimationPoints() => _isStartAnimationPoint = true;

    /// <summary>The cursor is there at once.</summary>
    public void SetValueToNextValue(int indexCursor)
    {
        if (Find(indexCursor) is { } cursor) Arrive(cursor);
    }

    public void AddOnValueJoinNext(int indexCursor, Action handler) => Find(indexCursor)?.ValueJoinNextValueEvent.Add(handler);
    public void RemoveOnValueJoinNext(int indexCursor, Action handler) => Find(indexCursor)?.ValueJoinNextValueEvent.Remove(handler);

    protected override void OnFrame()
    {
        if (!_isStartAnimationPoint) return;
        foreach (CursorContainer cursor in _cursorArray)
        {
            if (cursor.Value == cursor.NextValue) continue;
            // At 50 points a second, a frame of 0.02 s moves the cursor by 1 point. The exact
            // comparison below needs the last step to land on NextValue itself.
            float value = Maths.MoveTowards(cursor.Value, cursor.NextValue, NbValueIncrementSec * Clock.FrameTime);
            if (value == cursor.NextValue) Arrive(cursor);
            else Place(cursor, value, cursor.NextValue);
        }
    }

    private void Arrive(CursorContainer cursor)
    {
        // Placed before the handlers run, so they already read Value equal to NextValue.
        Place(cursor, cursor.NextValue, cursor.NextValue);
        cursor.ValueJoinNextValueEvent.Alive?.Invoke();
    }

    private void Place(CursorContainer cursor, float value, float next)
    {
        (cursor.Value, cursor.NextValue) = (value, next);
        // Done before the division: with a maximum of 100, a cursor at 60 bound for 150 stretches
        // the band to 150 and fills 0.4 of its bar.
        _maxValue = MathF.Max(_maxValue, next);
        if (cursor._progressBar != null) cursor._progressBar!.SetProgression(value / _maxValue, (int)value);
    }

    private CursorContainer? Find(int index)
    {
        if (index > None && index < _cursorArray.Count) return _cursorArray[index];
        Logger.LogError(GetType().Name, "Index cursor is not in range of cursor list");
        return null;
    }

    [Storable]
    public sealed class CursorContainer
    {
        [Authored(Optional = true)] internal FriezeProgressBar? _progressBar;

        internal Listeners<Action> ValueJoinNextValueEvent;

        public float Value { get; internal set; }
        public float NextValue { get; internal set; }
    }
}
