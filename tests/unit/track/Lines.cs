using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

/// <summary>Makes racing lines in the middle of simple roads.</summary>
internal static class Lines
{
    public const float Spacing = 5f;

    /// <summary>Makes a straight line along z.</summary>
    public static RacingLine Straight(float from, float to, float width = 10f, float roadSideWidth = 0f, float height = 0f) =>
        Along([.. Steps(to - from).Select(way => new Vector3(0f, height, from + way))], isClosed: false, width, roadSideWidth);

    /// <summary>Makes an oval with right turns. The line starts in the middle of a straight, along z.</summary>
    /// <param name="isReversed">Whether the line starts in the opposite direction, so that all turns are left turns.</param>
    public static RacingLine Oval(float straight, float radius, float width = 10f, float roadSideWidth = 0f, bool isReversed = false)
    {
        float bend = MathF.PI * radius;
        float lap = 2f * (straight + bend);
        int count = (int)(lap / Spacing);
        Vector3[] centres = [.. Enumerable.Range(0, count).Select(i => OvalPoint(straight, radius, i * lap / count))];
        if (isReversed)
            Array.Reverse(centres, 1, count - 1);
        return Along(centres, isClosed: true, width, roadSideWidth);
    }

    public static Vector3 OvalPoint(float straight, float radius, float way)
    {
        float bend = MathF.PI * radius;
        float half = straight + bend;
        way = Maths.Repeat(way + straight / 2f, 2f * half);
        Vector3 point =
            way % half is var rest && rest <= straight
                ? new Vector3(-radius, 0f, rest - straight / 2f)
                : new Vector3(
                    -radius * MathF.Cos((rest - straight) / radius),
                    0f,
                    straight / 2f + radius * MathF.Sin((rest - straight) / radius)
                );
        return (way >= half ? -point : point) + new Vector3(radius, 0f, 0f);
    }

    /// <summary>Makes a line through the given points. The line must not run vertically.</summary>
    public static RacingLine Along(Vector3[] centres, bool isClosed, float width = 10f, float roadSideWidth = 0f, int itemsPerBlock = 20)
    {
        var line = new RacingLine();
        for (int i = 0; i < centres.Length; i++)
        {
            Vector3 before =
                i > 0 ? centres[i - 1]
                : isClosed ? centres[^1]
                : centres[0];
            Vector3 after =
                i < centres.Length - 1 ? centres[i + 1]
                : isClosed ? centres[0]
                : centres[^1];
            Vector3 right = Vector3.Cross(Vector3.Up, after - before).Normalized * (width / 2f);
            var item = new RacingLineItem(
                i / itemsPerBlock,
                i % itemsPerBlock / (float)itemsPerBlock,
                isInJunctionSection: false,
                centres[i] - right,
                roadSideWidth,
                centres[i] + right,
                roadSideWidth,
                isReversed: false,
                roadSidesAsRoad: false,
                forbiddenRoadSides: false
            );
            item.InitializeSerializedData(i, isJunctionItem: false);
            line.Add(item);
        }
        line.Initialize(isClosed);
        return line;
    }

    /// <summary>Makes a checkpoint across the road at an item.</summary>
    public static Checkpoint CheckpointAt(RacingLineItem item, bool isStart = false, bool isEnd = false, bool isReturn = false) =>
        new(item.Position, new Plane(item.Forward, item.Position), isStart, isEnd, isReturn);

    private static IEnumerable<float> Steps(float length) => Enumerable.Range(0, (int)(length / Spacing) + 1).Select(i => i * Spacing);
}
