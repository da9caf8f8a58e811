namespace Zorvik.Graphics;

/// <summary>
/// Something flat that moves over the picture, such as a drop on the glass. Places and sizes are shares of the screen. It keeps its quad in
/// the mesh for good.
/// </summary>
public sealed class ScreenParticle
{
    private const int Corners = 4;

    private static readonly Vector2 _middle = new(0.5f, 0.5f), _defaultSize = new(0.1f, 0.1f);

    public ScreenParticle(int index)
    {
        Clear();
        Index = index;
    }

    public bool isAlive { get; set; }

    /// <summary>The number of its quad.</summary>
    public int Index { get; set; } = -1;
    public float BornTime { get; set; }
    public float DeathTime { get; set; }
    public Vector2 Position { get; set; }

    /// <summary>How far the particle moves in a second.</summary>
    public Vector2 Velocity { get; set; }
    public float Speed { get; set; }
    public Vector2 FinalVelocity => Velocity * Speed;

    /// <summary>The acceleration for the next update only.</summary>
    public Vector2 Acceleration { get; set; }

    /// <summary>In degrees.</summary>
    public float Rotation { get; set; }
    public float RotationRate { get; set; }

    /// <summary>The particle's size from the middle to the edges.</summary>
    public Vector2 Size { get; set; }

    /// <summary>How much is added to the particle's height.</summary>
    public float Stretch { get; set; }
    public Vector2 FinalSize => new(Size.X, Size.Y + Stretch);
    public float Alpha { get; set; }

    // The colours of the corners: first those on the right, and of each side the upper one first.
    public Color[] Color { get; set; } = new Color[Corners];
    public Vector2[] Uvs1 { get; set; } = new Vector2[Corners];

    public void Clear()
    {
        isAlive = false;
        (BornTime, DeathTime) = (float.MaxValue, float.MinValue);
        (Position, Size, Stretch) = (_middle, _defaultSize, 0f);
        (Velocity, Acceleration, Speed) = (default, default, 1f);
        (Rotation, RotationRate, Alpha) = (0f, 0f, 1f);
        ShowTile(Vector2.One, 0f);
        Array.Fill(Color, new Color(0f, 1f, 0f));
    }

    /// <summary>Ends the particle, and leaves nothing to see.</summary>
    public void Kill()
    {
        Clear();
        Size = default;
    }

    /// <summary>How much of the particle's life is over, from 0 to 1.</summary>
    public float GetLifeRatio(float currentTime)
    {
        float life = DeathTime - BornTime;
        return life == 0f ? currentTime >= BornTime ? 1f : 0f : Maths.Clamp01((currentTime - BornTime) / life);
    }

    public Bounds GetBounds() => new(new Vector3(Position.X, 0f, Position.Y), new Vector3(2f * FinalSize.X, 0f, 2f * FinalSize.Y));

    /// <summary>Shows one part of a texture that is divided into columns and rows.</summary>
    /// <param name="place">Counts along the rows.</param>
    public void ShowTile(Vector2 tiles, float place)
    {
        var size = new Vector2(1f / tiles.X, 1f / tiles.Y);
        float left = MathF.Floor(place % tiles.X) * size.X, bottom = MathF.Floor(place / tiles.X) * size.Y;
        Uvs1[0] = new Vector2(left + size.X, bottom + size.Y);
        Uvs1[1] = new Vector2(left + size.X, bottom);
        Uvs1[2] = new Vector2(left, bottom + size.Y);
        Uvs1[3] = new Vector2(left, bottom);
    }

    public void UpdateMesh(ScreenParticleUpdatableMesh mesh, ScreenParticleRuntimeContext context)
    {
        Vector2 size = FinalSize, position = Position;
        (float sin, float cos) = MathF.SinCos(Rotation * Maths.ToRadians);
        var ageAndSpeed = new Vector2(GetLifeRatio(context.CurrentTime), FinalVelocity.Length);
        for (int corner = 0; corner < Corners; corner++)
        {
            float x = corner < 2 ? size.X : -size.X, y = corner % 2 == 0 ? size.Y : -size.Y;
            int vertex = Corners * Index + corner;
            mesh.Vertices[vertex] = new Vector3(position.X + x * cos + y * sin, 0f, position.Y - x * sin + y * cos);
            mesh.Uv1[vertex] = Uvs1[corner];
            mesh.Uv2[vertex] = ageAndSpeed;
            mesh.Colors[vertex] = Color[corner].WithAlpha(Alpha);
        }
    }
}

/// <summary>What particles need to know of the picture that is being drawn.</summary>
public sealed class ScreenParticleRuntimeContext
{
    public Camera? Camera { get; set; }

    /// <summary>The time on the clock of the particles' system, in seconds.</summary>
    public float CurrentTime { get; set; }
    public float DeltaTime { get; set; }

    public void SetContext(Camera? camera, float currentTime, float deltaTime) => (Camera, CurrentTime, DeltaTime) = (camera, currentTime, deltaTime);
}
