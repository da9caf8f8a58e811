/*
 * Rebuilds an older track as a chain of TrackNetwork blocks, each added at the end node of the one
 * before. ConvertBlockSplineGraph drives the work as an iterator: for each block it calls Convert
 * for models and landmarks, creates the block, then calls Shape for tangents, positions, rolls and
 * widths. After its one yield it creates the blocks again in their final shape.
 * ConvertClimateFilter is a separate call that searches the old track's hierarchy, so it has to
 * run before that track is deleted.
 */
using System.Collections;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>Converts an older track to one of the newer kind that looks the same.</summary>
public static class TrackToTrackNetwork
{
    /// <summary>Copies the settings for which climates the track allows.</summary>
    public static void ConvertClimateFilter(Track oldTrack, TrackNetwork.Track track, bool deleteOldClimate)
    {
        // The search starts at the root of the hierarchy, not at the old track, and includes
        // inactive objects. If it finds nothing, the new track gets no filter.
        if (oldTrack.Transform.Root.SceneObject.GetComponentInChildren<ClimateFilter>(includeInactive: true) is not { } old)
            return;
        ClimateFilter filter = track.SceneObject!.AddComponent<ClimateFilter>();
        // The spreads build new collections, so the two filters don't share their lists.
        filter.IncludesClimates = [.. old.IncludesClimates];
        filter.ExcludeClimates = [.. old.ExcludeClimates];
        filter.Morning = old.Morning;
        filter.Midday = old.Midday;
        filter.Evening = old.Evening;
        filter.Night = old.Night;
        filter.EnableSunAzimuth = old.EnableSunAzimuth;
        filter.SunAzimuth = old.SunAzimuth;
        filter.EnableSunElevation = old.EnableSunElevation;
        filter.SunElevation = old.SunElevation;
        if (deleteOldClimate)
            EngineObject.DestroyNow(old);
    }

    /// <summary>Converts a track in two steps: first creates the new blocks, then builds the track.</summary>
    public static IEnumerator ConvertBlockSplineGraph(Track oldTrack, TrackNetwork.Track track, bool deleteOldTrack)
    {
        if (oldTrack.Environment?.TrackNetworkEnvironment is { } environment)
            track.RefEnvironment.Versionning(environment);
        if (oldTrack.SubEnvironment?.TrackNetworkEnvironment is { } subEnvironment)
            track.RefSubEnvironment.Versionning(subEnvironment);
        var source = new BlockSplineNode();
        track.BlockSplineGraph.AddNode(source);
        foreach (Block oldBlock in oldTrack.Blocks)
        {
            // Models go in before Create, and the old shape is applied after it. Whatever Shape
            // skips therefore stays as Create left it.
            TrackNetwork.Block block = track.BlockFactory.AddBlock(source);
            Convert(block, oldBlock);
            block.Create(editor: true);
            Shape(block, oldBlock);
            source = block.VertexOut;
        }
        BlockSplineGraph graph = track.BlockSplineGraph;
        // The loop leaves the chain open even for a closed track, so its last node is joined to
        // its first once all blocks exist.
        if (oldTrack.IsClosed)
            graph.Weld(graph.Nodes.Last, graph.Nodes.First, postWeld: true);
        // The caller must advance the iterator a second time. If it stops here, the blocks exist
        // but the final Create, the deletion and the deformation never run.
        yield return null;

        foreach (TrackNetwork.Block block in track.Blocks)
        {
            // The first Create call ran before Shape, which sets its values with update: false, so
            // the blocks are created again from the copied shape.
            block.Create(editor: true);
            block.ComputeSmoothTangents();
            block.UpdateBounds();
        }
        // Nothing reads the old track after this point.
        if (deleteOldTrack)
            EngineObject.DestroyNow(oldTrack.SceneObject);
        track.Deformer.Deform();
    }

    public static void ConvertRollAndWidths(BlockSplineNode node, SplineVertex vertex) =>
        SplineToGraphConverter.ConvertRollAndWidths(node, vertex);

    /// <summary>Copies the templates and the landmarks.</summary>
    public static void Convert(TrackNetwork.Block block, Block oldBlock)
    {
        for (int i = 0; i < BlockModels.Count; i++)
            block.SubBlockModels.GetSceneObject(i).Versionning(oldBlock.SubBlockModels.GetSceneObject(i));
        block.RefModel.Versionning(oldBlock.Model);
        // Landmarks are appended without clearing the list, so a second call for the same block
        // would add them twice.
        foreach (BlockLandmark old in oldBlock.LandMarks)
        {
            var landmark = new TrackNetwork.BlockLandmark
            {
                LockBlock = old.LockBlock,
                Position = old.Position,
                Rotation = old.Rotation,
                Scale = old.Scale,
            };
            landmark.RefModel.Versionning(old.Model);
            block.LandMarks.Add(landmark);
        }
    }

    /// <summary>Copies the shape of a block. A roundabout between other blocks keeps the shape of its template.</summary>
    private static void Shape(TrackNetwork.Block block, Block oldBlock)
    {
        BlockSplineArc arc = block.SplineArc;
        // An ordinary block takes both ends from the old one. A roundabout with a block on each
        // side takes neither, but its rolls and widths are still copied below.
        bool takesStart = !oldBlock.IsRoundAbout || oldBlock.GetNextBlock() is null;
        bool takesEnd = !oldBlock.IsRoundAbout || oldBlock.GetPreviousBlock() is null;
        if (takesStart)
            arc.SetTangentIn(oldBlock.VertexIn.TangentIn, update: false);
        if (takesEnd)
            arc.SetTangentOut(oldBlock.VertexOut.TangentOut, update: false);
        if (takesStart)
            block.VertexIn.SetPosition(oldBlock.VertexIn.Position, update: false);
        if (takesEnd)
            block.VertexOut.SetPosition(oldBlock.VertexOut.Position, update: false);
        ConvertRollAndWidths(block.VertexIn, oldBlock.VertexIn);
        ConvertRollAndWidths(block.VertexOut, oldBlock.VertexOut);
    }
}
