namespace Engine;

/// <summary>Plays tweens one after the other or in parallel: <c>new TweenSequence().Append(grow).Join(fade).Wait(0.2f).Append(shrink)</c>.</summary>
public sealed class TweenSequence() : Tween(0f)
{
    private readonly List<(float Start, Tween? Tween, Action? Call)> _parts = [];
    private float _lastStart;

    /// <summary>Whether the sequence's own target or the targets of all parts have been destroyed.</summary>
    internal override bool IsOrphaned
    {
        get
        {
            if (base.IsOrphaned)
                return true;
            bool hasTweens = false;
            foreach ((_, Tween? tween, _) in _parts)
            {
                if (tween is { IsOrphaned: false })
                    return false;
                hasTweens |= tween is not null;
            }
            return hasTweens;
        }
    }

    /// <summary>Adds a tween that starts when everything added before has ended.</summary>
    public TweenSequence Append(Tween tween) => Add(Length, tween);

    /// <summary>Adds a tween that starts at the same time as the last tween. Directly after Wait or Call, the tween starts at that point.</summary>
    public TweenSequence Join(Tween tween) => Add(_lastStart, tween);

    public TweenSequence Wait(float seconds)
    {
        Length += MathF.Max(0f, seconds);
        _lastStart = Length;
        return this;
    }

    /// <summary>Invokes a callback at this point when playing forwards.</summary>
    public TweenSequence Call(Action action)
    {
        _lastStart = Length;
        _parts.Add((Length, null, action));
        return this;
    }

    private TweenSequence Add(float start, Tween tween)
    {
        tween.JoinSequence();
        _lastStart = start;
        _parts.Add((start, tween, null));
        Length = MathF.Max(Length, start + tween.TotalLength);
        return this;
    }

    private protected override void Begin() { }

    private protected override void Show(float before, float now)
    {
        if (now >= before)
        {
            for (int i = 0; i < _parts.Count; i++)
            {
                (float start, Tween? tween, Action? call) = _parts[i];
                if (start > now)
                    break;
                if (tween is not null)
                {
                    if (before < start + tween.TotalLength)
                        tween.SeekInSequence(now - start, backwards: false);
                }
                else if (before < start && !IsBackwards)
                    call!();
            }
            return;
        }
        // Undo the last part first. If two parts animate the same value, the earlier part then restores the original value.
        for (int i = _parts.Count - 1; i >= 0; i--)
        {
            (float start, Tween? tween, _) = _parts[i];
            if (tween is not null && before > start && now < start + tween.TotalLength)
                tween.SeekInSequence(now - start, backwards: true);
        }
    }
}
