/*
 * Checks the meshes that preview a track and its markers, and an object that is placed relative to
 * the road. Marker tests first match marker times with road edges through TryIntegrateMarker and
 * then create the meshes. The file test writes a generated road with Serialize and reads it with a
 * fresh generator, so nothing can be left over from an earlier read. The last test needs a built
 * track and therefore steps frames before it compares positions.
 */
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using static Zorvik.TrackNetwork.Marker.MarkerState;

namespace Zorvik.Tests.Tracks;

public sealed class MarkerPreviewTests : GameTest
{
    /// <summary>The edges of a road along z, 1 km long and 10 m wide: a left and a right point every 100 m.</summary>
    private static readonly Vector3[] _edges =
    [
        .. Enumerable.Range(0, 11).SelectMany(static i => new Vector3[] { new(-5f, 0f, i * 100f), new(5f, 0f, i * 100f) }),
    ];
    private static readonly float[] _times = [.. Enumerable.Range(0, 11).Select(static i => i / 10f)];

    /// <summary>
    /// The marker lies 50 m after the start in driving direction. On the reversed road, that is
    /// 1000 - 50 = 950.
    /// </summary>
    [Theory]
    [InlineData(false, 50f), InlineData(true, 950f)]
    public void DirectionMarkerLiesAfterTheStart(bool isReversed, float at)
    {
        var preview = new MarkerPreviewMesh([0f, 0.4f], isClosed: true, isReversed, sizeInMeters: 4f, directionSizeInMeters: 10f);
        preview.TryIntegrateMarker(_edges, _times);
        Assert.True(preview.AllMarkersFound());
        Vector3[] band = preview.CreateDirectionMarkerMesh(widthScale: 2f).Vertices;
        Assert.Equal(at, band.Average(static corner => corner.Z), 0.1f);
        Assert.Equal(isReversed, band[0].Z > band[2].Z);
        // The road edge is at 5 and the band reaches 7, so a widthScale of 2 adds 2 m on each side
        // instead of doubling the width.
        Assert.Equal(7f, MathF.Abs(band[0].X), 1e-3f);
        Assert.Equal(8, preview.CreateMarkerMesh(widthScale: 1f).VertexCount);
        // Each marker has four corners, so vertex 4 is the first corner of the second marker. It
        // lies half of the 4 m size before 0.4 × 1000 = 400 m.
        Assert.Equal(398f, MathF.Round(preview.Mesh!.Vertices[4].Z));
        preview.Clear();
        Assert.Null(preview.Mesh);
    }

    [Fact]
    public void LastMarkerOfAnOpenRaceIsTheEnd()
    {
        Assert.Equal([Start, CheckPoint, CheckPoint], States(isClosed: true, 3));
        Assert.Equal([Start, CheckPoint, End], States(isClosed: false, 3));
        // A single marker of an open race is both first and last, and the end takes precedence
        // over the start.
        Assert.Equal([End], States(isClosed: false, 1));
        Assert.Equal(0, new MarkerPreviewMesh([], true, false, 1f, 1f).CreateDirectionMarkerMesh(1f).VertexCount);

        static IEnumerable<Marker.MarkerState> States(bool isClosed, int count) =>
            new MarkerPreviewMesh(new float[count], isClosed, isReversed: false, 1f, 1f).Markers.Select(static marker => marker.State);
    }

    [Fact]
    public void TrackPreviewIsReadFromItsFile()
    {
        TrackNetwork.Track track = new SceneObject("track").AddComponent<TrackComponent>().Instance!;
        track.BlockFactory.AddBlock(3);
        var ribbon = new TrackPreviewMeshGenerator(track, blockVisibility: 0);
        Mesh road = ribbon.GenerateMesh(8, includeRoadSide: false, fixedRoadWidth: 10f)!;
        byte[] file = ribbon.Serialize();

        TrackPreviewMeshGenerator shown = Open();
        Assert.True(shown.TryRead(file, scale: 3f));
        // Three blocks with 8 cross-sections each have 7 gaps, and each gap takes two triangles,
        // or 6 indices. Only these 126 indices are expected back from the file.
        Assert.Equal(road.Triangles[..(3 * 7 * 6)], shown.Mesh!.Triangles);
        // The scale widens the road: each vertex moves 3 units outwards, to the side given by the
        // sign of its x.
        Assert.Equal(road.Vertices.Select(static at => at + Vector3.Right * MathF.Sign(at.X) * 3f), shown.Mesh.Vertices);
        Assert.Equal(96f, shown.Markers!.Mesh!.Bounds.Center.Z, 0.1f);

        // Truncated files and files with invalid numbers show nothing. An empty road is valid.
        int firstIndex = 6 + 14 * road.VertexCount + 2;
        byte[] strange = [.. file];
        // The two bytes form 0x7FFF in little-endian order, an index far beyond the vertices of
        // this road.
        strange[firstIndex] = 0xFF;
        strange[firstIndex + 1] = 0x7F;
        byte[][] files =
        [
            [],
            file[..40],
            file[..^1],
            strange,
            [3, 0, .. file[2..]],
            [0xFF, 0xFF, .. file[2..]],
        ];
        foreach (byte[] damaged in files)
        {
            shown = Open();
            Assert.False(shown.TryRead(damaged, scale: 3f));
            Assert.Null(shown.Mesh);
        }
        Assert.True(Open().TryRead(new byte[6], scale: 3f));

        // The triangles of this road have more corners than the format can count.
        ribbon.GenerateMesh(2000, includeRoadSide: false, fixedRoadWidth: 10f);
        Assert.Throws<InvalidOperationException>(ribbon.Serialize);

        static TrackPreviewMeshGenerator Open() =>
            new([0.5f], isClosed: false, isReversed: false, markerSizeInMeters: 4f, directionSizeInMeters: 10f);
    }

    [Fact]
    public void TrackRelativeObjectsArePlacedOnceTheTrackIsBuilt()
    {
        TrackNetwork.Track track = new SceneObject("track").AddComponent<TrackComponent>().Instance!;
        track.Profile.HaveShadowProbes = false;
        track.BlockFactory.AddBlock(4);
        var thing = new SceneObject("camera").AddComponent<ISplineRelativeObject>();
        thing.Time = 0.375f;
        thing._offset = new Vector3(0.5f, 3f, 0f);
        // The track isn't built yet, so this call must leave the object where it is instead of
        // failing.
        thing.ComputeTransform();
        Assert.Equal(Vector3.Zero, thing.Transform.Position);
        StepFrames(2);
        thing.ComputeTransform();
        // 0.375 of four blocks is 1.5, the middle of the second block. The offset is applied in
        // the road's own frame, so it follows the road's direction.
        Matrix4x4 road = CurrentTrack.GetTransformRoadCenter(0.375f);
        Roads.Near(road.MultiplyPoint3x4(new Vector3(0.5f, 3f, 0f)), thing.Transform.Position);
        Assert.Equal(Vector3.One, thing.Transform.LocalScale);
    }
}
