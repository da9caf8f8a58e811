using System.Globalization;

namespace Zorvik.Rendering;

/// <summary>Reads the level of detail from an object's name, as in "Body_RES1".</summary>
public static class LODHelper
{
    public const string LODName = "_RES";

    /// <summary>Returns the level of detail in the renderer's name, or -1 if there is none.</summary>
    public static int ComputeLod(Renderer renderer)
    {
        int place = renderer.Name.LastIndexOf(LODName, StringComparison.Ordinal);
        if (place < 0)
            return -1;
        string digit = renderer.Name[(place + LODName.Length)..];
        return digit.Length > 0 && char.IsAsciiDigit(digit[0]) ? CharUnicodeInfo.GetDecimalDigitValue(digit[0]) : -1;
    }

    /// <summary>Groups objects by level of detail. Objects without a renderer are skipped.</summary>
    public static Dictionary<int, List<SceneObject>> SplitLODs(IReadOnlyList<SceneObject> objects)
    {
        var levels = new Dictionary<int, List<SceneObject>>();
        foreach (SceneObject one in objects)
        {
            if (one.GetComponent<Renderer>() is not { } renderer)
                continue;
            int level = ComputeLod(renderer);
            if (!levels.TryGetValue(level, out List<SceneObject>? same))
            {
                same = [];
                levels[level] = same;
            }
            same.Add(one);
        }
        return levels;
    }
}
