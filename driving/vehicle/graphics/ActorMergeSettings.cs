namespace Vehicle;

/// <summary>
/// The groups into which a car's meshes are merged. A mesh belongs to the first group that matches, so the groups of moving parts come first.
/// </summary>
public sealed class ActorMergeSettings : DataAsset
{
    [Authored]
    internal List<ActorMergeChunk> _orderedMergeChunks = [];

    public List<ActorMergeChunk> OrderedMergeChunks => _orderedMergeChunks;

    [Storable]
    public sealed class ActorMergeChunk
    {
        [Authored]
        internal string _chunkName = "Unamed Chunk";

        [Authored]
        internal string _rootTransformName = "";

        public string ChunkName
        {
            get => _chunkName;
            set => _chunkName = value;
        }

        /// <summary>Part of the name of the node whose child meshes are merged.</summary>
        public string RootTransformName => _rootTransformName;
    }
}

/// <summary>How the meshes of a new car are merged. Everything and Frame have the same effect.</summary>
public enum ActorMergeDomain
{
    Nothing = 0,
    Everything = 1,
    Frame = 2,

    /// <summary>The meshes are merged by a component of the car, an <see cref="IActorExternalMerger"/>.</summary>
    External = 3,
    Count = 4,
}

public enum ActorMergeStatus
{
    NotMerged = 0,
    Merged = 1,

    /// <summary>The car temporarily shows its separate parts, for example to open a door.</summary>
    Merged_Prevented = 2,
}
