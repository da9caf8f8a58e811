/*
 * Loads the shipped Larkmoor circuit into a running game loop and holds its content to measured
 * limits. The constructor, which xUnit runs afresh for each test, restarts the loop on the shipped
 * folder, loads the scene and keeps the track's RacingLineComponent in _lines. The tests then
 * check the shape of both lines, the bends that RacePath finds on one of them and the driving
 * times of cars that follow it; the bird test needs only the scene.
 */
using Zorvik.Ai;
using Zorvik.Assets;
using Zorvik.Assets.Cars;
using Zorvik.Tests.Game;
using Zorvik.Tests.Vehicle;
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Assets;

/// <summary>The shipped circuit of the test drive: its racing lines and its birds.</summary>
public sealed class ShippedRacingLineTests : ShippedGameTest
{
    private readonly RacingLineComponent _lines;

    public ShippedRacingLineTests()
    {
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = ShippedFolder });
        StaticConstructorAttribute.Initialize();
        Scenes.Load("Larkmoor", additive: true);
        // Two frames run before Track.Current is read.
        StepFrames(2);
        _lines = Track.Current!.SceneObject!.GetComponent<RacingLineComponent>()!;
    }

    [Fact]
    public void RacingLinesOfBothDirectionsLoadWithTheTrack()
    {
        Assert.True(_lines.IsRacingLineInitialized);
        foreach (RacingLine line in new[] { _lines.RacingLine!, _lines.ReversedRacingLine! })
        {
            Assert.True(line.IsClosed && !line.IsBroken(minCurvatureRadius: 12f));
            // The offset from LeftPosition, measured along Right, must leave 0.99 m to both edges:
            // with widths of 4 and 6 m it may run from 0.99 to 9.01 m.
            Assert.All(line.Items, static item =>
                Assert.InRange(Vector3.Dot(item.Position - item.LeftPosition, item.Right), 0.99f, item.LeftWidth + item.RightWidth - 0.99f)
            );
            Assert.Equal(line.ItemCount, line.Items.Index().Count(static each => each.Item.Index == each.Index));

            // A bend follows within 70 m of each braking point.
            RacingLineItem[] brakingPoints = [.. line.Items.Where(static item => item.IsBrakingPoint)];
            Assert.InRange(brakingPoints.Length, 8, 15);
            Assert.All(brakingPoints, static item =>
            {
                item.GetPosition(70f, RacingLineItem.NotGiven, 0f, out RacingLineWalk walk);
                Assert.InRange(MathF.Abs(walk.MinSignedCurvatureRadius), 10f, 250f);
            });
        }
    }

    [Fact]
    public void BirdsBesideTheRoadFlyUpWhenACarIsNear()
    {
        TrackAnimationTrigger[] flocks = [.. Scenes.FindComponents<TrackAnimationTrigger>()];
        Assert.InRange(flocks.Length, 3, 5);
        Transform bird = flocks[0].Transform.GetChild(0);
        float seat = bird.Position.Y;
        // Without a trigger the bird must keep its exact height, so the later rise is known to
        // come from StartPlay.
        StepFrames(30);
        Assert.Equal(seat, bird.Position.Y);
        flocks[0].StartPlay();
        StepFrames(120);
        Assert.InRange(bird.Position.Y - seat, 2f, 12f);
        for (int i = 0; i < 300; i++)
        {
            StepFrames(1);
            flocks[0].UpdateTrigger();
        }
        Assert.False(flocks[0].SceneObject.ActiveSelf);
        flocks[0].Restart();
        Assert.Equal((true, seat), (flocks[0].SceneObject.ActiveSelf, bird.Position.Y));
    }

    [Fact]
    public void RacePathFindsTheCurveAfterEachBrakingPoint()
    {
        var path = new RacePath(maxPathSize: 2);
        // One path serves all braking points in turn, so each new curve must be found although
        // others were added before it.
        Assert.All(_lines.RacingLine!.Items.Where(static item => item.IsBrakingPoint), point =>
        {
            Assert.True(path.IsBrakingPointEligible(point));
            path.AddCurveDataFromBrakingPoint(point, point.Distance, _lines.RacingLine!.Length, brakingPointNodeIndex: 0);
            RacePathCurveData bend = path.FindCurveDataFromBrakingPoint(point)!;
            RacingLineItem apex = bend.ApexItem!;
            Assert.Equal(Maths.Sign(apex.CurvatureRadius), bend.CurveSide);
            // The apex must lie close to the edge on the bend's own side: a positive CurveSide
            // tests the room to the right, any other the room to the left.
            Assert.InRange(bend.CurveSide > 0f ? apex.RightWidth : apex.LeftWidth, 0.9f, 2.5f);
            Assert.InRange(bend.CurveEndDistance - bend.CurveStartDistance, 30f, 110f);
        });
    }

    [Fact]
    public void RacingLineIsFasterThanTheMiddleOfTheRoad()
    {
        RacingLine line = _lines.RacingLine!;
        // A clone is moved to the middle, since the line itself is still driven for comparison.
        RacingLine middle = line.Clone();
        foreach (RacingLineItem item in middle.Items)
            item.ForceCoefficient(0.5f);
        foreach (CarNumbers car in CarDescriptions.Cars)
        {
            byte[] description = CarDescriptions.Make(car).Description;
            float onLine = new LineFollower(line, car).Drive(description, out float farthest);
            float inMiddle = new LineFollower(middle, car).Drive(description, out float farthestInMiddle);
            // If the middle takes 100 s, the line must take less than 87 s.
            Assert.True(onLine < inMiddle * 0.87f, $"{car.Name}: {onLine} s on the line, {inMiddle} s in the middle");
            // A car that strays 2 m or more fails, as its time would say little about the line it
            // was given.
            Assert.True(MathF.Max(farthest, farthestInMiddle) < 2f, $"{car.Name} left its line by {farthest} and {farthestInMiddle} m");
        }
    }
}
