/*
 * Runs the closing of a track as a routine that can be stopped. The routine copies the node
 * positions into Beads, lets it pull the ends together pass by pass, and writes the results back
 * to the nodes. At the end it welds the last node to the first.
 */
using System.Collections;

namespace Zorvik.TrackNetwork;

/// <summary>Closes a road that ends near its start. The shape of the road and the lengths of its sections stay approximately the same.</summary>
public sealed class CloseTrackGenerator
{
    private const int MinNodes = 3;

    private RoutineEx? _closeRoutine;

    public bool IsClosing => _closeRoutine is { IsDone: false };

    /// <param name="displayProgression">Whether the track is displayed after each step.</param>
    public void StartCloseTrack(Track track, int closeIterationCount, bool displayProgression) =>
        _closeRoutine = RoutineManager.Start(CloseTrackRoutine(track, closeIterationCount, displayProgression));

    /// <summary>
    /// Stopping early leaves the nodes where the last pass put them, without the weld.
    /// </summary>
    public void StopCloseTrack()
    {
        if (_closeRoutine is { } running)
            RoutineManager.Stop(running);
        _closeRoutine = null;
    }

    public static IEnumerator CloseTrackRoutine(Track track, int closeIterationCount, bool displayProgression)
    {
        List<BlockSplineNode> nodes = [.. track.BlockSplineGraph.Nodes];
        if (nodes.Count < MinNodes)
            yield break;
        var beads = new Beads([.. nodes.Select(static node => node.Position)], pinsAlways: true);
        // A count of 10 gives 11 passes. Beads reports the turns of the preceding step, so the
        // first pass moves nodes but turns no tangents.
        for (int pass = 0; pass <= closeIterationCount; pass++)
        {
            beads.CloseTrack(
                (i, turn) =>
                {
                    if (nodes[i].GetFirstOutwardArc() is { } arc)
                        arc.SetTangentIn(turn * arc.TangentIn, update: true);
                }
            );
            // Starts at 1 because the first bead never moves.
            for (int i = 1; i < nodes.Count; i++)
                nodes[i].SetPosition(beads.Positions[i], update: true);
            // Without display there is no yield, so all passes run in one go.
            if (!displayProgression)
                continue;
            track.Invalidate();
            yield return null;
        }
        track.BlockSplineGraph.Weld(nodes[^1], nodes[0], postWeld: true);
        BlockSplineArc first = nodes[0].GetFirstOutwardArc()!;
        first.TryUpdateOppositeTangent(tangentIn: true, first.TangentIn);
    }
}
