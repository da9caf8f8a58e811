using System.Globalization;

namespace Zorvik.TrackNetwork;

// What track code tells the workshop in which tracks are made.
public static partial class TrackTools
{
    /// <summary>How far a long piece of work has come; none while nothing runs.</summary>
    public static string? Progress { get; private set; }

    /// <param name="progress">From 0 to 1.</param>
    public static void DisplayProgressBar(string title, string info, float progress)
    {
        if (EditorMode) Progress = string.Create(CultureInfo.InvariantCulture, $"{title}: {info} {progress:P0}");
    }

    public static void ClearProgressBar() => Progress = null;

    /// <summary>Steps back are kept by the graph, which makes such things anew.</summary>
    public static void UndoDestroyObjectImmediate(EngineObject target) => EngineObject.DestroyNow(target);
}
