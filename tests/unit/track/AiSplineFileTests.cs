using System.Xml;
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

public sealed class AiSplineFileTests : EngineTest
{
    private const string Road = """
        <track>
          <gates>
            <gate id="7"><waypoints><p type="left_racing_limit" length="-4"/><p type="right_racing_limit" length="6"/>
              <p type="left_track_limit" length="-6"/><p type="right_track_limit" length="7.5"/><p length="99"/></waypoints>
              <position x="-1" y="2" z="0"/><normal x="1" y="0" z="0"/></gate>
            <gate id="8"><waypoints/><position format="float3">0 2 50</position><normal format="half">1 1 1</normal></gate>
            <gate id="9"><waypoints/><position x="0" y="2" z="100"/><normal x="1" y="0" z="0"/></gate>
            <gate id="12"><waypoints/><position x="-40" y="2" z="50"/><normal x="1" y="0" z="0"/></gate>
          </gates>
          <links><l id="10" from_gate="7" to_gate="8"/><l id="11" from_gate="8" to_gate="9"/><l id="12" from_gate="9" to_gate="7"/>
            <l id="30" from_gate="12" to_gate="9"/></links>
          <routes><r id="1" from_link="30" to_link="30"/><r id="0" from_link="10" to_link="12"/></routes>
          <corner_start_lines><c gate_id="8"/><c gate_id="12"/></corner_start_lines>
          <corner_end_lines><c gate_id="9"/><c gate_id="9"/></corner_end_lines>
          <brake_lines><b gate_id="7"/><b gate_id="12"/></brake_lines>
        </track>
        """;

    private string Write(string text)
    {
        string file = Path.Combine(DataFolder, "road.xml");
        File.WriteAllText(file, text);
        return file;
    }

    [Fact]
    public void GatesInAnAiSplineFileBecomeARoadWithTurnsAndBrakingPoints()
    {
        string file = Write(Road);
        Assert.True(
            RacingLineComponent.TryCreateRoadGraphFromAiSplineFile(file, false, out RoadGraph? all, out _, out _, keepOnlyMainRoute: false)
        );
        Assert.Equal((4, 4), (all!.Nodes.Count, all.Arcs.Count));
        Assert.True(
            RacingLineComponent.TryCreateRoadGraphFromAiSplineFile(
                file,
                false,
                out RoadGraph? road,
                out List<(Vector3 Start, Vector3 End)>? turns,
                out List<Vector3>? brakingPoints,
                keepOnlyMainRoute: true
            )
        );
        Assert.Equal((3, 3), (road!.Nodes.Count, road.Arcs.Count));
        RoadNode first = road.Nodes[0];
        Assert.Equal(4f, first.LeftRoadWidth);
        Assert.Equal(6f, first.RightRoadWidth);
        Assert.Equal(2f, first.LeftRoadSideWidth);
        Assert.Equal(1.5f, first.RightRoadSideWidth);
        // The file's x axis is mirrored, and the node lies in the middle of the road.
        Roads.Near(new Vector3(2f, 2f, 0f), first.Position);
        Roads.Near(new Vector3(0f, 2f, 50f), Assert.Single(turns!).Start);
        Assert.Equal(first.Position, Assert.Single(brakingPoints!));

        // The items of a racing line are marked if they lie in a turn or at a braking point.
        RacingLine line = Lines.Straight(0f, 200f, height: 2f);
        RacingLineComponent.AddTurns(line, turns!);
        RacingLineComponent.AddBrakingPoints(line, [.. brakingPoints!, .. brakingPoints]);
        Assert.Equal(Enumerable.Range(10, 11), line.Items.Where(static item => item.IsInTurn).Select(static item => item.Index));
        Assert.Equal(0, Assert.Single(line.Items, static item => item.IsBrakingPoint).Index);
    }

    [Fact]
    public void GateKeepsItsFileHeightIfThereIsNoGroundBelow()
    {
        Assert.True(RacingLineComponent.TryCreateRoadGraphFromAiSplineFile(Write(Road), true, out RoadGraph? road, out _, out _, true));
        Roads.Near(new Vector3(1f, 2f, 0f), road!.Nodes[0].Position);
        for (int i = 0; i < 3; i++)
            ExpectError("No raycast hit at position : ");
    }

    [Fact]
    public void InvalidAiSplineFilesAreRefused()
    {
        Assert.False(
            RacingLineComponent.TryCreateRoadGraphFromAiSplineFile(
                Write("<track><gates/><links/><gates/></track>"),
                false,
                out _,
                out _,
                out _,
                false
            )
        );

        // The brake line refers to a gate that doesn't exist.
        string broken = Road.Replace("<b gate_id=\"12\"/>", "<b gate_id=\"13\"/>");
        Assert.Throws<KeyNotFoundException>(() =>
            RacingLineComponent.TryCreateRoadGraphFromAiSplineFile(Write(broken), false, out _, out _, out _, false)
        );
        string secret = Path.Combine(DataFolder, "secret");
        File.WriteAllText(secret, "7");
        string nosy =
            $"<!DOCTYPE t [<!ENTITY s SYSTEM \"file://{secret}\">]><track><gates><gate id=\"1\">&s;</gate></gates><links/></track>";
        Assert.Throws<XmlException>(() =>
            RacingLineComponent.TryCreateRoadGraphFromAiSplineFile(Write(nosy), false, out _, out _, out _, false)
        );
    }
}
