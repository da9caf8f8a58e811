namespace Engine;

/// <summary>The active tweens, and those that are kept to be played again.</summary>
internal static class Tweens
{
    private static readonly List<Tween> _playing = [];
    private static readonly List<Tween> _keptAfterEnd = [];

    public static void Add(Tween tween)
    {
        if (tween.IsRegistered)
            return;
        tween.IsRegistered = true;
        _playing.Add(tween);
    }

    public static void KeepAfterEnd(Tween tween)
    {
        _keptAfterEnd.RemoveAll(static old => old.IsKilled || old.IsOrphaned);
        _keptAfterEnd.Add(tween);
    }

    public static List<Tween> FindAll(object targetOrId)
    {
        var found = new List<Tween>();
        Collect(_playing, isKeptAfterEnd: false);
        Collect(_keptAfterEnd, isKeptAfterEnd: true);
        return found;

        void Collect(List<Tween> tweens, bool isKeptAfterEnd)
        {
            foreach (Tween tween in tweens)
            {
                if (tween.IsKeptAfterEnd != isKeptAfterEnd || tween.IsKilled || tween.IsInSequence)
                    continue;
                if (tween.IsDone && !isKeptAfterEnd)
                    continue;
                if (tween.IsOrphaned)
                    continue;
                if (ReferenceEquals(tween.Target, targetOrId) || targetOrId.Equals(tween.Id))
                    found.Add(tween);
            }
        }
    }

    /// <summary>Advances all tweens. A tween that is started by a callback isn't advanced until the next frame.</summary>
    public static void Run()
    {
        int count = _playing.Count;
        int left = 0;
        for (int i = 0; i < count; i++)
        {
            Tween tween = _playing[i];
            if (tween.IsPlaying)
            {
                try
                {
                    tween.Advance();
                }
                catch (Exception error)
                {
                    Log.Exception(error, tween.Target);
                    tween.Kill();
                }
            }
            else if (tween.IsOrphaned)
                tween.Kill();
            if (tween.IsDone || tween.IsInSequence)
                tween.IsRegistered = false;
            else
                _playing[left++] = tween;
        }
        _playing.RemoveRange(left, count - left);
    }

    public static void Clear()
    {
        _playing.Clear();
        _keptAfterEnd.Clear();
    }
}
