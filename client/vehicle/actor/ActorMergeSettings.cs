namespace Vehicle;

/// <summary>The pieces into which a car's meshes are merged. Each takes what earlier ones have left, so whatever moves comes first.</summary>
public sealed class ActorMergeSettings : DataAsset
{
    [Authored] internal List<ActorMergeChunk> _orderedMergeChunks = [];

    public List<ActorMergeChunk> OrderedMergeChunks => _orderedMergeChunks;

    [Storable]
    public sealed class ActorMergeChunk
    {
        [Authored] internal string _chunkName = "Unamed Chunk";
        [Authored(Optional = true)] internal string _rootTransformName = "";

        public string ChunkName { get => _chunkName; set => _chunkName = value; }

        /// <summary>Begins the name of the node below which the meshes are taken.</summary>
        public string RootTransformName => _rootTransformName;
    }
}

/// <summary>The part of a car that is merged when it is made.</summary>
public enum ActorMergeDomain
{
    Nothing = 0,
    Everything = 1,
    Frame = 2,

    /// <summary>Merging is left to a component of the car's own.</summary>
    External = 3,
    Count = 4,
}

public enum ActorMergeStatus
{
    NotMerged = 0,
    Merged = 1,

    /// <summary>The car stays in pieces until nobody needs them any more.</summary>
    Merged_Prevented = 2,
}
