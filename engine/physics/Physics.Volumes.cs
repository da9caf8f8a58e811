namespace Engine;

public static partial class Physics
{
    private static readonly List<Volume> _volumes = [];

    internal static void Add(Volume volume) => _volumes.Add(volume);
    internal static void Remove(Volume volume) => _volumes.Remove(volume);

    /// <summary>Volumes may switch each other off while they tell.</summary>
    private static void WatchVolumes()
    {
        for (int i = _volumes.Count - 1; i >= 0; i--)
            if (i < _volumes.Count) _volumes[i].Watch(_bodies);
    }
}
