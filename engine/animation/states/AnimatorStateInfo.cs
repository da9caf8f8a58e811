namespace Engine;

/// <summary>What a state of an animator is doing at a moment.</summary>
public readonly struct AnimatorStateInfo
{
    internal AnimatorStateInfo(int fullPathHash, int nameHash, int tagHash, float normalizedTime)
    {
        (FullPathHash, NameHash, TagHash, NormalizedTime) = (fullPathHash, nameHash, tagHash, normalizedTime);
    }

    /// <summary>The hash of the state's path from the layer on, such as "Base.Doors.Open".</summary>
    public int FullPathHash { get; }
    public int NameHash { get; }
    public int TagHash { get; }

    /// <summary>1 for each whole play; runs on after the end.</summary>
    public float NormalizedTime { get; }

    /// <summary>Takes the state's own name or its path from the layer.</summary>
    public bool IsName(string name) => Animator.HashOf(name) is var hash && (hash == NameHash || hash == FullPathHash);

    public bool IsTag(string tag) => Animator.HashOf(tag) == TagHash;
}
