namespace Engine;

/// <summary>Information about a state of an animator.</summary>
public readonly struct AnimatorStateInfo
{
    internal AnimatorStateInfo(int fullPathHash, int nameHash, int tagHash, float normalizedTime)
    {
        FullPathHash = fullPathHash;
        NameHash = nameHash;
        TagHash = tagHash;
        NormalizedTime = normalizedTime;
    }

    /// <summary>Hash of the state's path from the layer, such as "Base.Doors.Open".</summary>
    public int FullPathHash { get; }
    public int NameHash { get; }
    public int TagHash { get; }

    /// <summary>Time in the state as a multiple of its length. Keeps increasing after the end.</summary>
    public float NormalizedTime { get; }

    /// <summary>Returns whether this is the state's name or its path from the layer.</summary>
    public bool IsName(string name) => Animator.HashOf(name) is var hash && (hash == NameHash || hash == FullPathHash);

    public bool IsTag(string tag) => Animator.HashOf(tag) == TagHash;
}
