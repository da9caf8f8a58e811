using System.Collections;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>Bends an open track until its end meets its start. The caller then has to mark the track as closed.</summary>
public sealed class CloseTrackGenerator
{
    private const int MinVertices = 3;

    private RoutineEx? _closeRoutine;

    public bool IsClosing => _closeRoutine is { IsDone: false };

    /// <param name="displayProgression">Whether the track is shown after each step.</param>
    public void StartCloseTrack(Track track, int closeIterationCount, bool displayProgression) =>
        _closeRoutine = RoutineManager.Start(CloseTrackRoutine(track, closeIterationCount, displayProgression));

    public void StopCloseTrack()
    {
        RoutineManager.Stop(_closeRoutine);
        _closeRoutine = null;
    }

    public static Vector3 ComputeCenter(Spline spline) =>
        Beads.ComputeCenter([.. spline.Vertices.Select(static vertex => vertex.Position)]);

    /// <param name="closeIterationCount">The number of steps minus 1.</param>
    public static IEnumerator CloseTrackRoutine(Track track, int closeIterationCount, bool displayProgression)
    {
        if (track.VertexCount < MinVertices)
            yield break;
        List<SplineVertex> vertices = track.Vertices;
        var beads = new Beads([.. vertices.Select(static vertex => vertex.Position)], pinsAlways: false);
        for (int pass = 0; pass <= closeIterationCount; pass++)
        {
            beads.CloseTrack((i, turn) => vertices[i].SetTangentIn(turn * vertices[i].TangentIn, isNextVertexFixed: true));
            for (int i = 1; i < vertices.Count; i++)
                vertices[i].SetPosition(beads.Positions[i], isNextVertexFixed: true);
            if (displayProgression)
                yield return null;
        }
    }
}
