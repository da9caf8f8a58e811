/*
 * Each cursor holds a current and a target value, and rewards are collected as the current one
 * reaches them. With _isDynamics on, ChangeValue stores just the target; after
 * StartAnimationPoints, OnFrame runs MoveCursors, which advances the values, collects rewards and
 * reports arrivals and thresholds. With it off, ChangeValue sets both values and collects at once.
 * Cursors are addressed by their index in _cursorArray, and an index out of range is logged and
 * otherwise ignored.
 */
namespace Zorvik.Kivo.Leaderboards;

// Moves the bar's cursors, which collect the rewards that they pass.
public abstract partial class FriezeWidget
{
    /// <summary>Sets the value that the cursor moves to.</summary>
    public virtual void ChangeValue(float value, int indexCursor)
    {
        if (Find(indexCursor) is not { } cursor)
            return;
        cursor.NextValue = value;
        if (_isDynamics)
            return;
        cursor.Value = value;
        CheckCollectReward(indexCursor, useAnimation: false);
    }

    /// <summary>Sets the cursor's value without animation.</summary>
    public void InitValue(float value, int indexCursor)
    {
        if (Find(indexCursor) is not { } cursor)
            return;
        cursor.Value = value;
        cursor.NextValue = value;
        // Rewards that don't exist yet are missed here; they catch up in their own Init, which
        // asks GetCursorCollect for the cursors already past them.
        CheckCollectReward(indexCursor, useAnimation: false);
    }

    /// <summary>Skips the rest of the animation.</summary>
    public void SetValueToNextValue(int indexCursor)
    {
        if (!_isDynamics || Find(indexCursor) is not { } cursor)
            return;
        cursor.Value = cursor.NextValue;
        CheckCollectReward(indexCursor, useAnimation: false);
        cursor.OnValueJoinNextValue();
        cursor.CheckThresholdCursor();
    }

    /// <summary>
    /// The flag stays set after arrival until Init clears it, so a later ChangeValue starts moving
    /// without another call.
    /// </summary>
    public virtual void StartAnimationPoints() => _isStartAnimationPoint = true;

    public void AddOnValueJoinNext(int indexCursor, Action handler)
    {
        if (Find(indexCursor) is { } cursor)
            cursor.ValueJoinNextValueEvent += handler;
    }

    public void RemoveOnValueJoinNext(int indexCursor, Action handler)
    {
        if (Find(indexCursor) is { } cursor)
            cursor.ValueJoinNextValueEvent -= handler;
    }

    public float GetValueCursor(int indexCursor) => Find(indexCursor)?.Value ?? 0f;

    public float GetNextValueCursor(int indexCursor) => Find(indexCursor)?.NextValue ?? 0f;

    public Color GetColorCursor(int indexCursor) => Find(indexCursor)?.Color ?? Color.White;

    /// <summary>Returns the indexes of the cursors that have collected the reward at this value.</summary>
    public int[] GetCursorCollect(float score) =>
        [.. Enumerable.Range(0, _cursorArray.Count).Where(i => _cursorArray[i].IsRewardTrigger && _cursorArray[i].Value >= score)];

    protected void CheckAllCursorThresholdCursor()
    {
        foreach (CursorContainer cursor in _cursorArray)
            cursor.CheckThresholdCursor();
    }

    protected void CheckCollectReward(int indexCursor, bool useAnimation)
    {
        if (Find(indexCursor) is not { IsRewardTrigger: true } cursor)
            return;
        foreach (FriezeLevelReward reward in _rewardList)
        {
            // The list is in ascending order, so the lowest uncollected reward comes first. With
            // rewards at 10 and 20 and a target of 40, a step from 5 to 25 collects 10 now and 20
            // on the next frame. On arrival the rest are collected together, because MoveCursors
            // then skips the cursor.
            if (reward.ThresholdValue > cursor.Value || (useAnimation && reward.IsCollected))
                continue;
            reward.Collect(indexCursor, useAnimation);
            // During the animation, collect only one reward per frame.
            if (useAnimation && cursor.Value != cursor.NextValue)
                return;
        }
    }

    private void MoveCursors()
    {
        for (int i = 0; i < _cursorArray.Count; i++)
        {
            CursorContainer cursor = _cursorArray[i];
            if (cursor.Value == cursor.NextValue)
                continue;
            float value = cursor.Value + Clock.FrameTime * _nbValueIncrementSec;
            // A target below the current value also counts as arrived, so going from 50 to 20
            // takes one frame. So does a speed of 0 or less, which would never get there by steps.
            bool hasArrived = value >= cursor.NextValue || _nbValueIncrementSec <= 0f;
            cursor.Value = hasArrived ? cursor.NextValue : value;
            CheckCollectReward(i, useAnimation: true);
            if (hasArrived)
                cursor.OnValueJoinNextValue();
        }
        // Thresholds compare cursors with each other, so they are checked after all cursors have
        // moved.
        CheckAllCursorThresholdCursor();
    }

    private CursorContainer? Find(int index)
    {
        if (index >= 0 && index < _cursorArray.Count)
            return _cursorArray[index];
        Logger.LogError(GetType().Name, "Index cursor is not in range of cursor list");
        return null;
    }
}
