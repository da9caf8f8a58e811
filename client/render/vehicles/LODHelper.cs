namespace Zorvik.Rendering;

/// <summary>Objects tell their level of detail by their names: Wing_RES2.</summary>
public static class LODHelper
{
    public const string LODName = "_RES";

    /// <summary>-1 for a name that tells none. Only one digit counts.</summary>
    public static int ComputeLod(Renderer renderer)
    {
        string name = renderer.SceneObject.Name;
        int at = name.LastIndexOf(LODName, StringComparison.Ordinal) + LODName.Length;
        return at >= LODName.Length && at < name.Length && char.IsAsciiDigit(name[at]) ? name[at] - '0' : -1;
    }

    /// <summary>What can't be seen is left out; what tells no level comes under -1.</summary>
    public static Dictionary<int, List<SceneObject>> SplitLODs(IEnumerable<SceneObject> objects) => objects
        .Where(static part => part.GetComponent<Renderer>() is not null)
        .GroupBy(static part => ComputeLod(part.GetComponent<Renderer>()!)).ToDictionary(static level => level.Key, static level => level.ToList());
}
