/*
 * Records the speed and time of each clip of a ClipPlayer and applies them again in a rewind.
 * During the rewind the clips have speed 0 and move only because each frame sets their time. The
 * recorded speeds wait in an array until StopRewinding restores them. The clips are listed once,
 * at creation, so writing and reading go through them in the same order.
 */
using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>Rewinds the animation clips of an object.</summary>
public sealed class AnimationRewindUserData : IRewinderUserData
{
    private readonly ClipState[] _animationStates;

    // The speeds to restore after a rewind. During the rewind, the clips stand still.
    private readonly float[] _animationStateSpeedArray;

    private ClipPlayer? _animation;
    private bool _enabled;

    private AnimationRewindUserData(ClipPlayer animation)
    {
        _animation = animation;
        _animationStates = [.. animation.States];
        _animationStateSpeedArray = [.. _animationStates.Select(state => state.Speed)];
        _enabled = animation.Enabled;
    }

    public int AnimationStateCount => _animationStates.Length;

    /// <summary>Creates user data for each clip player that has clips.</summary>
    public static AnimationRewindUserData[] Create(ClipPlayer?[] animations) =>
        animations
            .Where(static animation => animation != null && animation.States.Count > 0)
            .Select(static animation => new AnimationRewindUserData(animation!))
            .ToArray();

    /// <summary>
    /// The maximum: 3 clips need 2 * 4 * 3 + 1 = 25 bytes. A disabled player writes only the flag,
    /// 1 byte.
    /// </summary>
    public int GetRewindDataSize() => 2 * sizeof(float) * AnimationStateCount + sizeof(bool);

    public bool TryWriteRewindData(SerializationWriter writer)
    {
        if (_animation == null)
            return false;
        _enabled = _animation.Enabled;
        writer.Write(_enabled);
        for (int i = 0; i < _animationStates.Length; i++)
        {
            ClipState state = _animationStates[i];
            // Kept even if the player is disabled and the speed isn't written, because
            // StopRewinding restores it from here.
            _animationStateSpeedArray[i] = state.Speed;
            if (!_enabled)
                continue;
            writer.Write(state.Speed);
            writer.Write(state.Time);
        }
        return true;
    }

    public bool TryReadRewindData(SerializationReader reader, float timeOffset)
    {
        if (_animation == null)
            return false;
        _animation.Enabled = _enabled = reader.ReadBoolean();
        if (!_enabled)
            return true;
        for (int i = 0; i < _animationStates.Length; i++)
        {
            // Goes to the array and not to the clip, which would otherwise start to move during
            // the rewind.
            _animationStateSpeedArray[i] = reader.ReadSingle();
            _animationStates[i].Time = reader.ReadSingle();
        }
        return true;
    }

    /// <summary>
    /// Doesn't save the speeds: those to restore come from the last write or read, or from the
    /// constructor. A write after this call would replace them with 0.
    /// </summary>
    public void StartRewinding()
    {
        if (_animation == null)
            return;
        foreach (ClipState state in _animationStates)
            state.Speed = 0f;
    }

    public void StopRewinding()
    {
        if (_animation == null)
            return;
        for (int i = 0; i < _animationStates.Length; i++)
            _animationStates[i].Speed = _animationStateSpeedArray[i];
        _animation.Enabled = _enabled;
    }

    public void DestroyRewindData() => _animation = null;
}
