/*
 * Checks which signs are placed along older roads by recording the calls of LineSignage as short
 * texts. A test lays a road, gives it a racing line and calls Place, which runs the routine to its
 * end. Each callback adds a text with the kind of sign and the index of its block to the shared
 * list, and signs for the opposite direction start with "back: ". Place appends to the list, so a
 * test that places signs twice clears it in between.
 */
using System.Collections;
using Zorvik.OlderTrack;
using Zorvik.TrackNetwork;
using Block = Zorvik.OlderTrack.Block;

namespace Zorvik.Tests.Tracks;

/// <summary>Signs of older roads. The opposite direction has its own, on the other side.</summary>
public sealed class OlderSignageTests : OlderRoad
{
    /// <summary>
    /// Both lists are sorted before they are compared, so the tests don't depend on the order in
    /// which signs are placed.
    /// </summary>
    private readonly List<string> _calls = [];

    // Each number is the angle of a block in degrees; positive angles bend left. The racing line smooths the radii, so its bends start about one
    // block later.
    [Theory]
    [InlineData(new[] { 0f, 0f, 0f, 30f, 30f, 30f, 30f, 0f, 0f }, "turn left at 2", "row from 4 to 6", "back: turn right at 7")]
    [InlineData(new[] { 0f, 0f, 0f, -30f, -30f, -30f, -30f, 0f, 0f }, "turn right at 2", "back: turn left at 7", "back: row from 5 to 3")]
    [InlineData(
        new[] { 0f, 0f, 30f, 30f, 30f, -30f, -30f, -30f, 0f, 0f },
        "turns left at 1",
        "row from 3 to 4",
        "back: turns left at 8",
        "back: row from 6 to 5"
    )]
    [InlineData(
        new[] { 0f, 0f, 0f, 0f, 0f, 0f, 0f, 0f, 0f, 30f, 30f, 30f, 0f },
        "120 at 1",
        "90 at 7",
        "turn left at 8",
        "row from 10 to 11",
        "back: turn right at 12"
    )]
    public void TurnSignsStandBeforeTurnsAndRowsOfSignsAlongThem(float[] bends, params string[] expected)
    {
        Lay(bends.Length);
        for (int i = 0; i < bends.Length; i++)
            Track.Vertices[i].SetLocalCurvature(bends[i]);
        // Lay measured the road while it was straight, so the bent blocks must be measured again
        // before the racing line and the signs use them.
        Track.MeasureBlocks();
        Track.SceneObject.AddComponent<RacingLineComponent>();
        Build();
        Place();
        Assert.Equal(expected.Order(), _calls.Order());
    }

    /// <summary>Roundabouts have their own signs, and villages have no signs for high speeds.</summary>
    [Fact]
    public void RoundaboutsAndVillagesHaveTheirOwnSigns()
    {
        const int itemsPerBlock = 40;
        Lay(5);
        Build();
        // These models are empty objects, so only their names can mark the blocks as roundabouts.
        foreach (int end in new[] { 0, 4 })
            Track.Blocks[end].Model = new SceneObject("Roundabout");
        // The road turns left in the first roundabout and runs straight. Then it turns right, and left in the second roundabout.
        var places = new Vector3[5 * itemsPerBlock];
        float heading = 0f;
        for (int i = 1; i < places.Length; i++)
        {
            // Each step turns the heading by Spacing / 60, which gives bends with a radius of 60
            // m. Negative values bend left, as x is the sine of the heading. With 40 items per
            // block, the right bend from item 140 starts halfway through block 3, and the last
            // left bend starts at item 165, just inside block 4.
            heading +=
                i switch
                {
                    < itemsPerBlock => -1f,
                    < 140 => 0f,
                    < 165 => 1f,
                    _ => -1f,
                }
                * Lines.Spacing
                / 60f;
            places[i] = places[i - 1] + new Vector3(MathF.Sin(heading), 0f, MathF.Cos(heading)) * Lines.Spacing;
        }
        RacingLineComponent lines = Track.SceneObject.AddComponent<RacingLineComponent>();
        // The line is set by hand, because the blocks themselves were laid straight and would give
        // a line without bends.
        lines._racingLine = Lines.Along(places, isClosed: false, itemsPerBlock: itemsPerBlock);
        Place();
        Assert.Equal(
            ["120 at 1", "90 at 3", "back: roundabout left at 0", "roundabout left at 3", "row from 0 to 0", "row from 4 to 4"],
            _calls.Order()
        );
        // Without this, "120 at 1" from the first run would still be in the list and the last
        // check would fail.
        _calls.Clear();
        Track.Blocks[2].SubBlockModels = Track.Blocks[2].SubBlockModels with { leftSide = new SceneObject("Village house") };
        Place();
        Assert.DoesNotContain("120 at 1", _calls);
    }

    /// <summary>
    /// The two errors have different causes: first the component is missing, then it exists but has
    /// no line yet. In both cases the routine must still end, or Place would wait in vain.
    /// </summary>
    [Fact]
    public void RoadSignsAreNotPlacedWithoutARacingLine()
    {
        Place();
        ExpectError("Missing racine line component");
        Track.SceneObject.AddComponent<RacingLineComponent>();
        Place();
        ExpectError("You must rebuild racine line");
        Assert.Empty(_calls);
    }

    private void Place()
    {
        bool isDone = false;
        RoutineManager.Start(Run());
        Await(() => isDone, "the signs");

        IEnumerator Run()
        {
            yield return new LineSignage(Track, new RoadSignage()).SignageRoutine(
                (turn, _, sign, right, roundAbout) =>
                {
                    // An angle of plus or minus float.MaxValue stands for a series of turns, and
                    // its sign still gives the side of the first one. The theory's third road
                    // bends left and then right, and expects "turns left".
                    string kind = MathF.Abs(turn.AngleInDeg) == float.MaxValue ? "turns" : "turn";
                    // The sign is opposite to that of the theory's bends, where positive angles
                    // bend left.
                    string side = turn.AngleInDeg > 0f ? "right" : "left";
                    Add(right, sign, $"{(roundAbout ? "roundabout" : kind)} {side}");
                },
                (first, last, right) => Add(right, last, $"row from {first.BlockIndex} to", ""),
                (sign, right, start) => Add(right, sign, $"{(start ? 120 : 90)}")
            );
            isDone = true;
        }

        // Rows pass an empty "at", since their text already ends in "to". A row from block 4 to
        // block 6 becomes "row from 4 to 6", while a turn sign at block 7 for the other direction
        // becomes "back: turn right at 7". Rows of the other direction count down, as in "back:
        // row from 5 to 3".
        void Add(bool isRight, RacingLineItem place, string call, string at = " at") =>
            _calls.Add($"{(isRight ? "" : "back: ")}{call}{at} {place.BlockIndex}");
    }
}
