namespace Zorvik.Assets.Circuits;

/// <summary>Lays out a closed road from a plan. The lengths of two straights are adjusted, so that the lap closes.</summary>
internal static class CircuitLayout
{
    // In metres: the distance between points, and the lengths over which changes of curvature, height and width are spread.
    private const float Step = 2f;
    private const float CurveBlend = 26f;
    private const float HeightBlend = 110f;
    private const float WidthBlend = 60f;

    /// <summary>How far the sum of the plan's climbs may be from 0, in metres.</summary>
    private const float MaxClimbError = 2f;

    /// <summary>
    /// Minimum angle between the two free straights, in radians. If they were nearly parallel, they would have to become very long to close the lap.
    /// </summary>
    private const float MinAngle = 0.1f;

    /// <param name="startLine">Metres from the start of the first section to the start line.</param>
    /// <param name="free">The two straights whose lengths may change, by number; they must not be parallel.</param>
    public static Road LayOut(IReadOnlyList<Section> plan, float startLine, (int First, int Second) free)
    {
        float turned = plan.Sum(static section => section.Angle);
        float climbed = plan.Sum(static section => section.Climb);
        if (MathF.Abs(MathF.Abs(turned) - 360f) > 0.01f)
            throw new ArgumentException($"The corners turn by {turned} degrees instead of 360");
        if (MathF.Abs(climbed) > MaxClimbError)
            throw new ArgumentException($"The road ends {climbed} m above its start");
        plan = Close([.. plan], free);
        return new Road(LayOut(plan, startLine), CountOf(plan) * Step * Stretch(plan));
    }

    private static int CountOf(IReadOnlyList<Section> plan) => (int)MathF.Round(plan.Sum(static section => section.Length) / Step);

    /// <summary>Returns the factor by which all steps are stretched, so that the lap consists of whole steps.</summary>
    private static float Stretch(IReadOnlyList<Section> plan) => plan.Sum(static section => section.Length) / (CountOf(plan) * Step);

    private static List<Section> Close(List<Section> plan, (int First, int Second) free)
    {
        for (int round = 0; round < 12; round++)
        {
            Vector3 gap = EndOf(plan);
            if (gap.Length < 0.005f)
                return plan;
            // Lengthening a straight moves the end of the road in the straight's direction.
            const float probe = 4f;
            Vector3 first = (EndOf(Lengthen(plan, free.First, probe)) - gap) / probe;
            Vector3 second = (EndOf(Lengthen(plan, free.Second, probe)) - gap) / probe;
            float area = first.X * second.Z - second.X * first.Z;
            if (MathF.Abs(area) < MinAngle)
                throw new ArgumentException("The lap can't be closed: the free straights are parallel");
            plan = Lengthen(plan, free.First, (-gap.X * second.Z + gap.Z * second.X) / area);
            plan = Lengthen(plan, free.Second, (-gap.Z * first.X + gap.X * first.Z) / area);
            if (plan[free.First].Length < 10f || plan[free.Second].Length < 10f)
                throw new ArgumentException("The lap can't be closed: a free straight would have to run backwards");
        }
        throw new ArgumentException("The lap can't be closed");
    }

    private static List<Section> Lengthen(List<Section> plan, int number, float by) =>
        [.. plan.Select((section, i) => i == number ? section.WithLength(section.Length + by) : section)];

    private static Vector3 EndOf(List<Section> plan)
    {
        // Over thousands of steps, single precision would be off by centimetres, and the lap would never close.
        double x = 0;
        double z = 0;
        double step = Step * Stretch(plan);
        foreach ((Vector3 forward, _) in Headings(plan))
        {
            x += forward.X * step;
            z += forward.Z * step;
        }
        return new Vector3((float)x, 0f, (float)z);
    }

    /// <summary>Returns the direction and curvature of each step of the road.</summary>
    private static IEnumerable<(Vector3 Forward, float Curvature)> Headings(IReadOnlyList<Section> plan)
    {
        double step = Step * Stretch(plan);
        double heading = 0;
        float[] curvatures = Along(
            plan,
            static section => section.Radius > 0f ? MathF.Sign(section.Angle) / section.Radius : 0f,
            CurveBlend
        );
        foreach (float curvature in curvatures)
        {
            double half = curvature * step * 0.5;
            (double sin, double cos) = Math.SinCos(heading + half);
            yield return (new Vector3((float)sin, 0f, (float)cos), curvature);
            heading += half * 2;
        }
    }

    private static RoadPoint[] LayOut(IReadOnlyList<Section> plan, float startLine)
    {
        float step = Step * Stretch(plan);
        float leftOver = plan.Sum(static section => section.Climb) / plan.Sum(static section => section.Length);
        float[] slopes = Along(plan, section => section.Climb / section.Length - leftOver, HeightBlend);
        float[] leans = Along(plan, static section => MathF.Sign(section.Angle) * section.Banking, CurveBlend * 2f);
        float[] widths = Along(plan, static section => section.Width, WidthBlend);
        (Vector3 Forward, float Curvature)[] headings = [.. Headings(plan)];
        int count = headings.Length;
        int first = (int)(startLine / step);
        var points = new RoadPoint[count];
        Vector3 at = Vector3.Zero;
        for (int i = 0; i < count; i++)
        {
            int j = (i + first) % count;
            Vector3 forward = new Vector3(headings[j].Forward.X, slopes[j], headings[j].Forward.Z).Normalized;
            Vector3 level = Vector3.Cross(Vector3.Up, forward).Normalized;
            Vector3 right = Quaternion.AngleAxis(-leans[j], forward) * level;
            points[i] = new RoadPoint(i * step, at, forward, right, widths[j] * 0.5f, headings[j].Curvature);
            at += headings[j].Forward * step + Vector3.Up * (slopes[j] * step);
        }
        return points;
    }

    /// <summary>Returns a value of the sections, for example the width, for each step of the lap.</summary>
    /// <param name="blend">Distance over which a change between two sections is spread, in metres.</param>
    private static float[] Along(IReadOnlyList<Section> plan, Func<Section, float> valueOf, float blend)
    {
        int count = CountOf(plan);
        int reach = (int)(blend / Step / 2f);
        float step = Step * Stretch(plan);

        // Adds up the values with the exact lengths of the sections. With one sample per step, the angles of short corners would be wrong.
        var sums = new double[count + 1];
        int section = 0;
        double before = 0;
        double start = 0;
        for (int i = 0; i <= count; i++)
        {
            double at = (double)i * step;
            while (section < plan.Count - 1 && at > start + plan[section].Length)
            {
                before += (double)valueOf(plan[section]) * plan[section].Length;
                start += plan[section++].Length;
            }
            sums[i] = before + valueOf(plan[section]) * (at - start);
        }
        var values = new float[count];
        for (int i = 0; i < count; i++)
            values[i] = (float)((Sum(i + reach + 1) - Sum(i - reach)) / ((2 * reach + 1) * step));
        return values;

        double Sum(int i) =>
            i < 0 ? sums[i + count] - sums[count]
            : i > count ? sums[i - count] + sums[count]
            : sums[i];
    }
}
