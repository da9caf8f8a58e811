namespace Zorvik.Graphics;

/// <summary>A flat object that moves over the image, such as a drop on the glass. Positions and sizes are fractions of the screen.</summary>
public sealed class ScreenParticle
{
    private const int Corners = 4;

    private static readonly Vector2 _middle = new(0.5f, 0.5f);
    private static readonly Vector2 _defaultSize = new(0.1f, 0.1f);

    public ScreenParticle(int index)
    {
        Clear();
        Index = index;
    }

    public bool isAlive { get; set; }

    /// <summary>The index of the particle's quad.</summary>
    public int Index { get; set; } = -1;
    public float BornTime { get; set; }
    public float DeathTime { get; set; }
    public Vector2 Position { get; set; }

    /// <summary>The distance per second at a <see cref="Speed"/> of 1.</summary>
    public Vector2 Velocity { get; set; }
    public float Speed { get; set; }
    public Vector2 FinalVelocity => Velocity * Speed;

    /// <summary>The acceleration for the next update only.</summary>
    public Vector2 Acceleration { get; set; }

    /// <summary>In degrees.</summary>
    public float Rotation { get; set; }
    public float RotationRate { get; set; }

    /// <summary>The distance from the centre to the edges.</summary>
    public Vector2 Size { get; set; }

    /// <summary>The distance by which the upper and lower edges are moved outwards.</summary>
    public float Stretch { get; set; }
    public Vector2 FinalSize => new(Size.X, Size.Y + Stretch);
    public float Alpha { get; set; }

    // The colours and texture coordinates of the corners: upper right, lower right, upper left, lower left.
    public Color[] Color { get; set; } = new Color[Corners];
    public Vector2[] Uvs1 { get; set; } = new Vector2[Corners];

    public void Clear()
    {
        isAlive = false;
        BornTime = float.MaxValue;
        DeathTime = float.MinValue;
        Position = _middle;
        Size = _defaultSize;
        Stretch = 0f;
        Velocity = default;
        Acceleration = default;
        Speed = 1f;
        Rotation = 0f;
        RotationRate = 0f;
        Alpha = 1f;
        ShowTile(Vector2.One, 0f);
        Array.Fill(Color, new Color(0f, 1f, 0f));
    }

    /// <summary>Ends the particle and hides it.</summary>
    public void Kill()
    {
        Clear();
        Size = default;
    }

    /// <summary>Returns the elapsed fraction of the particle's lifetime, from 0 to 1.</summary>
    public float GetLifeRatio(float currentTime)
    {
        float life = DeathTime - BornTime;
        if (life == 0f)
            return currentTime >= BornTime ? 1f : 0f;
        return Maths.Clamp01((currentTime - BornTime) / life);
    }

    public Bounds GetBounds() => new(new Vector3(Position.X, 0f, Position.Y), new Vector3(2f * FinalSize.X, 0f, 2f * FinalSize.Y));

    /// <summary>Shows one tile of a texture that is divided into columns and rows.</summary>
    /// <param name="place">The tile's index, row by row.</param>
    public void ShowTile(Vector2 tiles, float place)
    {
        var size = new Vector2(1f / tiles.X, 1f / tiles.Y);
        float left = MathF.Floor(place % tiles.X) * size.X;
        float bottom = MathF.Floor(place / tiles.X) * size.Y;
        Uvs1[0] = new Vector2(left + size.X, bottom + size.Y);
        Uvs1[1] = new Vector2(left + size.X, bottom);
        Uvs1[2] = new Vector2(left, bottom + size.Y);
        Uvs1[3] = new Vector2(left, bottom);
    }

    public void UpdateMesh(ScreenParticleUpdatableMesh mesh, ScreenParticleRuntimeContext context)
    {
        Vector2 size = FinalSize;
        Vector2 position = Position;
        (float sin, float cos) = MathF.SinCos(Rotation * Maths.ToRadians);
        var ageAndSpeed = new Vector2(GetLifeRatio(context.CurrentTime), FinalVelocity.Length);
        for (int corner = 0; corner < Corners; corner++)
        {
            float x = corner < 2 ? size.X : -size.X;
            float y = corner % 2 == 0 ? size.Y : -size.Y;
            int vertex = Corners * Index + corner;
            mesh.Vertices[vertex] = new Vector3(position.X + x * cos + y * sin, 0f, position.Y - x * sin + y * cos);
            mesh.Uv1[vertex] = Uvs1[corner];
            mesh.Uv2[vertex] = ageAndSpeed;
            mesh.Colors[vertex] = Color[corner].WithAlpha(Alpha);
        }
    }
}

/// <summary>Information on the current frame for particles.</summary>
public sealed class ScreenParticleRuntimeContext
{
    public Camera? Camera { get; set; }

    /// <summary>The time of the particle system in seconds.</summary>
    public float CurrentTime { get; set; }
    public float DeltaTime { get; set; }

    public void SetContext(Camera? camera, float currentTime, float deltaTime)
    {
        Camera = camera;
        CurrentTime = currentTime;
        DeltaTime = deltaTime;
    }
}
