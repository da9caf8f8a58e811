namespace Zorvik.Race;

/// <summary>The positions of a track's grid. Each marks the line that a car's nose touches.</summary>
public sealed class StartingLocationsComponent : Component
{
    /// <summary>The grid positions, starting with the first.</summary>
    [Authored]
    internal Transform[] _startTransforms = [];

    /// <param name="rank">From 0.</param>
    public bool GetStartLocation(int rank, out Vector3 position, out Quaternion rotation)
    {
        position = Vector3.Zero;
        rotation = Quaternion.Identity;
        if (rank < 0 || rank >= _startTransforms.Length || _startTransforms[rank] == null)
            return false;
        position = _startTransforms[rank].Position;
        rotation = _startTransforms[rank].Rotation;
        return true;
    }
}
