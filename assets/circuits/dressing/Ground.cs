using Zorvik.TrackNetwork;

namespace Zorvik.Assets.Circuits;

/// <summary>The ground along the circuit, in pieces: the road with its lines and dark groove, kerbs, grass and run-off areas.</summary>
internal sealed class Ground(Road road, Roadside sides, Land land, Landscape landscape, RacingLine racingLine)
{
    private static readonly Color _asphalt = Color.FromHex(0x716F6E);
    private static readonly Color _groove = Color.FromHex(0x35363C);
    private static readonly Color _runOff = Color.FromHex(0x5F646C);

    /// <summary>For each point: the racing line's offset to the right, and how dark the rubber makes the road there.</summary>
    private readonly (float Offset, float Strength)[] _line = DrivenLine(road, sides, racingLine);

    /// <summary>Returns the racing line's offset from the centre at a point, to the right.</summary>
    public float LineAt(int number) => _line[road.Wrap(number)].Offset;

    /// <summary>Returns how much rubber is on the racing line, up to 1.</summary>
    public float RubberAt(int number) => _line[road.Wrap(number)].Strength;

    public Mesh Road(GroundPiece[] pieces)
    {
        var mesh = new MeshBuilder();
        foreach (GroundPiece piece in pieces)
            mesh.AddRibbon(piece.From, piece.To, RoadRow, piece);
        return mesh.Build("Road");
    }

    public Mesh Kerbs(GroundPiece[] pieces) =>
        BothSides("Kerbs", pieces, (mesh, piece, side) => AddTiles(mesh, piece, side, sides.Kerb, KerbRow));

    public Mesh Grass(GroundPiece[] pieces) =>
        BothSides("Grass", pieces, (mesh, piece, side) => mesh.AddRibbon(piece.From, piece.To, i => GrassRow(i, side), piece));

    public Mesh Gravel(GroundPiece[] pieces) =>
        BothSides("Gravel", pieces, (mesh, piece, side) =>
            AddBand(mesh, piece, i => sides.Gravel(i, side), i => RunOffRow(i, side, 4.5f, sides.Gravel(i, side), landscape.Gravel))
        );

    public Mesh RunOff(GroundPiece[] pieces) =>
        BothSides("Run-off", pieces, (mesh, piece, side) =>
            AddTiles(mesh, piece, side, sides.Paved, (i, tile, way) => RunOffRow(i, way, 0f, sides.Paved(i, way), PavedColor(tile)))
        );

    private static Mesh BothSides(string name, GroundPiece[] pieces, Action<MeshBuilder, GroundPiece, int> add)
    {
        var mesh = new MeshBuilder();
        for (int side = -1; side <= 1; side += 2)
        {
            foreach (GroundPiece piece in pieces)
                add(mesh, piece, side);
        }
        return mesh.Build(name);
    }

    /// <summary>Returns the colour of a paved run-off area. Its wide stripes don't affect the grip.</summary>
    private Color PavedColor(int number) =>
        (number / 3 % 4) switch
        {
            0 => landscape.Paint,
            2 => Palette.Paper,
            _ => _runOff,
        };

    /// <summary>Adds a band of ground beside the road, with gaps where its width is 0.</summary>
    private static void AddBand(MeshBuilder mesh, GroundPiece piece, Func<int, float> shareAt, Func<int, Spot[]> rowAt)
    {
        for (int i = piece.From; i < piece.To; i++)
        {
            if (shareAt(i) <= 0f && shareAt(i + 1) <= 0f)
                continue;
            int start = i;
            while (i < piece.To && (shareAt(i) > 0f || shareAt(i + 1) > 0f))
                i++;
            mesh.AddRibbon(start, i, rowAt, piece);
        }
    }

    /// <summary>Adds a ribbon beside the road. It consists of separate tiles, so that colours have sharp edges.</summary>
    /// <param name="rowAt">Returns the points across the ribbon for the index of a road point, the index of the tile, and the side.</param>
    private static void AddTiles(
        MeshBuilder mesh,
        GroundPiece piece,
        int side,
        Func<int, int, float> shareAt,
        Func<int, int, int, Spot[]> rowAt
    )
    {
        for (int i = piece.From; i < piece.To; i++)
        {
            if (shareAt(i, side) <= 0f && shareAt(i + 1, side) <= 0f)
                continue;
            int tile = i;
            mesh.AddRibbon(i, i + 1, number => rowAt(number, tile, side), piece);
        }
    }

    private Spot[] RoadRow(int number)
    {
        const float line = 0.16f;
        const float inset = 0.1f;
        RoadPoint point = road[number];
        float half = point.HalfWidth;
        float along = number * road.Step / 9f;
        (float driven, float strength) = _line[road.Wrap(number)];
        Color surface = SurfaceColor(number);
        float[] offsets =
        [
            -half,
            -half + inset,
            -half + inset + line,
            .. Enumerable.Range(1, 9).Select(i => (half - 0.3f) * (i / 5f - 1f)),
            half - inset - line,
            half - inset,
            half,
        ];
        var row = new List<Spot>();
        for (int i = 0; i < offsets.Length; i++)
        {
            float offset = offsets[i];
            float off = (offset - driven) / 2.4f;
            float dust = Maths.Clamp01(MathF.Abs(offset) - half + 1.3f);
            Color color = Color.Lerp(Color.Lerp(surface, landscape.Soil, dust * 0.16f), _groove, strength * 0.5f * MathF.Exp(-off * off));
            Vector3 at = point.Beside(offset);
            var uv = new Vector2(offset / 9f, along);
            // Lines have sharp edges, so their borders consist of two points each.
            bool begins = i is 1 || i == offsets.Length - 3;
            bool ends = i is 2 || i == offsets.Length - 2;
            if (!begins && !ends)
                row.Add(new Spot(at, color, uv));
            if (begins)
                row.AddRange([new(at, color, uv), new(at, Palette.Paper, uv)]);
            if (ends)
                row.AddRange([new(at, Palette.Paper, uv), new(at, color, uv)]);
        }
        return [.. row];
    }

    /// <summary>Returns the colour of clean asphalt. Stretches of the lap were resurfaced in different years.</summary>
    private Color SurfaceColor(int number)
    {
        const float stretch = 130f;
        float age = new Random((int)(road.Wrap(number) * road.Step / stretch)).NextSingle();
        return Color.Lerp(_asphalt, _groove, age * 0.3f);
    }

    /// <summary>Returns a row of the kerb, which rises from the road and drops steeply behind.</summary>
    private Spot[] KerbRow(int number, int tile, int side)
    {
        float width = Roadside.KerbWidth * sides.Kerb(number, side);
        float high = 0.06f * MathF.Min(1f, width * 2f);
        Color color = road.Wrap(tile) % 2 == 0 ? landscape.Kerbs : Palette.Paper;
        Vector3 up = road[number].Up;
        Spot[] row =
        [
            new(sides.Ground(number, side, 0f) + up * 0.015f, color),
            new(sides.Ground(number, side, width * 0.35f) + up * high * 0.8f, color),
            new(sides.Ground(number, side, width) + up * high, color),
            new(sides.Ground(number, side, width + 0.07f) - up * 0.06f, color),
        ];
        return side > 0 ? row : [.. row.Reverse()];
    }

    /// <summary>Returns the height of the ground beside the road. Behind the barriers it blends into the terrain.</summary>
    public float HeightBehind(int number, int side, float away)
    {
        Vector3 at = sides.Ground(number, side, away);
        float behind = (away - sides.Barrier(number, side) - 1f) / (Roadside.BehindBarrier - 1f);
        return behind <= 0f ? at.Y : Maths.Lerp(at.Y, land.HeightAt(at.X, at.Z) - 0.5f, Maths.SmoothStep(0f, 1f, behind));
    }

    private Spot[] GrassRow(int number, int side)
    {
        float barrier = sides.Barrier(number, side);
        float end = barrier + Roadside.BehindBarrier;
        // Wide mown stripes also make the speed visible.
        Color color = road.Wrap(number) / 5 % 2 == 0 ? landscape.Verge : landscape.VergeStripes;
        Color edge = Color.Lerp(color, landscape.Soil, 0.55f);
        Color tall = Color.Lerp(color, landscape.Leaf, 0.6f);
        // Cars also drive on this mesh.
        float[] away = [0f, 1.5f, barrier * 0.3f + 1f, barrier * 0.65f + 0.5f, barrier, barrier + 1.5f, barrier + 4.5f, end];
        var row = new Spot[away.Length];
        for (int i = 0; i < row.Length; i++)
        {
            Vector3 at = sides.Ground(number, side, away[i]) with { Y = HeightBehind(number, side, away[i]) };
            // The grass isn't mown at the barriers and behind them.
            float wild = Maths.SmoothStep(0f, 1f, (away[i] - barrier) / 4.5f);
            Color look =
                i == 0 ? edge
                : away[i] < barrier ? color
                : Color.Lerp(tall, land.ColorAt(at.X, at.Z), wild);
            row[i] = new Spot(at, look, new Vector2(at.X, at.Z) / 11f);
        }
        return side > 0 ? row : [.. row.Reverse()];
    }

    /// <summary>Returns a row of a run-off area on the grass, from a line beside the road towards the barrier.</summary>
    private Spot[] RunOffRow(int number, int side, float from, float share, Color color)
    {
        const float edge = 0.3f;
        float to = Maths.Lerp(from, sides.Barrier(number, side) - 0.8f, share);
        float high = share > 0f ? 0.03f : -0.02f;
        // The area lies slightly above the grass. Its edge towards the road bends down, so that no gap is visible.
        float[] away =
        [
            from,
            from + edge,
            .. Enumerable.Range(1, 4).Select(i => Maths.Lerp(from + edge, MathF.Max(to, from + edge), i / 4f)),
        ];
        var row = new Spot[away.Length];
        for (int i = 0; i < row.Length; i++)
        {
            Vector3 at = sides.Ground(number, side, away[i]) + Vector3.Up * (i == 0 ? MathF.Min(high, 0.004f) : high);
            row[i] = new Spot(at, color, new Vector2(at.X, at.Z) / 9f);
        }
        return side > 0 ? row : [.. row.Reverse()];
    }

    /// <summary>Returns the offset and strength of the dark groove. It follows the racing line, with more rubber in corners.</summary>
    private static (float, float)[] DrivenLine(Road road, Roadside sides, RacingLine racingLine)
    {
        var line = new (float, float)[road.Count];
        int reach = sides.Steps(20f);
        RacingLineItem item = racingLine.Items.MinBy(item => Vector3.SquareDistance(item.Position, road[0].Position))!.PreviousItem!;
        for (int i = 0; i < road.Count; i++)
        {
            RoadPoint point = road[i];
            while (Ahead(item.NextItem!) < 0f)
                item = item.NextItem!;
            float behind = Ahead(item);
            float share = behind / (behind - Ahead(item.NextItem!));
            Vector3 place = Vector3.Lerp(item.Position, item.NextItem!.Position, share);
            float bend = Enumerable.Range(i - reach, 2 * reach + 1).Max(j => MathF.Abs(road[j].Curvature));
            line[i] = (Vector3.Dot(place - point.Position, point.Right), Maths.Lerp(0.75f, 1f, bend * 60f));

            float Ahead(RacingLineItem other) => Vector3.Dot(other.Position - point.Position, point.Forward);
        }
        return line;
    }
}
