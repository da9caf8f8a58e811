/*
 * Records drawing commands and replays them later in the order they were added. The public methods
 * only append a Command to an array. Nothing is drawn until Run or RunDuringRender walks the array
 * and a switch on the kind carries out each command. Both save the drawing state first and restore
 * it at the end, and that saved state is also what ListTarget.Current refers to. Temporary targets
 * live in a dictionary by name, which outlasts RunDuringRender, so ReleaseTemporaries has to
 * follow it. Running doesn't empty the list; only Clear does.
 */
namespace Engine;

/// <summary>When a camera runs the command lists that are attached to it.</summary>
public enum CameraPoint
{
    /// <summary>
    /// Runs once the opaque draw calls are done and before the first transparent one.
    /// </summary>
    AfterOpaque,
    /// <summary>
    /// If the camera renders into a scaled texture, this point comes before that texture is drawn
    /// to the real target, and before UI in the world is drawn.
    /// </summary>
    AfterTransparent,
}

/// <summary>A target of a command list: a texture, or the name of a temporary one.</summary>
public readonly record struct ListTarget
{
    /// <summary>
    /// Takes precedence over Name. If this is null and Name is 0, the value equals Current.
    /// </summary>
    internal RenderTexture? Texture { get; private init; }
    internal int Name { get; private init; }

    /// <summary>The render target at the time when the list starts to run.</summary>
    public static ListTarget Current => default;

    /// <summary>
    /// A null texture gives the default value, so it means Current.
    /// </summary>
    public static implicit operator ListTarget(RenderTexture texture) => new() { Texture = texture };

    public static implicit operator ListTarget(PropertyId name) => new() { Name = name };

    public static implicit operator ListTarget(string name) => new() { Name = (PropertyId)name };
}

/// <summary>A list of drawing commands. It can run at once, or be attached to cameras, which run it each time they render.</summary>
public sealed class CommandList(string name = "")
{
    private enum Kind
    {
        Target,
        Clear,
        View,
        Value,
        Copy,
        Draw,
        DrawRenderer,
        Take,
        Release,
    }

    /// <summary>
    /// One struct serves all kinds, so each kind fills only the fields it needs and the rest keep
    /// their defaults.
    /// </summary>
    private struct Command
    {
        public Kind Kind;
        public ListTarget Target;
        public ListTarget Source;
        public Texture? Texture;
        public Mesh? Mesh;
        public Renderer? Renderer;
        public Material? Material;
        public PropertyBlock? Block;
        /// <summary>
        /// For Clear, only the vector is used, and it holds the background colour.
        /// </summary>
        public PropertyValue Value;
        public Matrix4x4 Matrix;
        public Matrix4x4 Projection;
        public RenderTextureDescription Description;
        public int Pass;
        /// <summary>
        /// The submesh index for Draw, but the property id for Value, Take and Release.
        /// </summary>
        public int Part;
        public int Face;
        public bool Color;
        public bool Depth;
    }

    /// <summary>
    /// Keyed by property id. Holds the textures that this list has taken and not yet released.
    /// </summary>
    private readonly Dictionary<int, RenderTexture> _temporaries = [];
    private Command[] _commands = new Command[8];
    private int _count;

    public string Name { get; set; } = name;

    /// <summary>
    /// Empties the used entries so that the array no longer refers to their meshes, textures and
    /// materials. The array keeps its size, and temporary targets that are still held aren't
    /// released.
    /// </summary>
    public void Clear()
    {
        Array.Clear(_commands, 0, _count);
        _count = 0;
    }

    public void SetTarget(ListTarget target, int face = 0) =>
        Add(
            new Command
            {
                Kind = Kind.Target,
                Target = target,
                Face = face,
            }
        );

    public void ClearTarget(bool color, bool depth, Color value) =>
        Add(
            new Command
            {
                Kind = Kind.Clear,
                Color = color,
                Depth = depth,
                Value = new PropertyValue { Vector = value },
            }
        );

    public void SetViewProjection(in Matrix4x4 view, in Matrix4x4 projection) =>
        Add(
            new Command
            {
                Kind = Kind.View,
                Matrix = view,
                Projection = projection,
            }
        );

    public void SetGlobalTexture(PropertyId id, Texture? value) =>
        SetGlobal(id, new PropertyValue { Kind = PropertyKind.Texture, Reference = value });

    /// <summary>Draws a texture over a whole target, either unchanged or with a pass of a material.</summary>
    public void Copy(Texture source, ListTarget target, Material? material = null, int pass = 0) =>
        Add(
            new Command
            {
                Kind = Kind.Copy,
                Texture = source,
                Target = target,
                Material = material,
                Pass = pass,
            }
        );

    /// <summary>
    /// The source is looked up when the command runs, so it may name a temporary target that an
    /// earlier command of the list takes.
    /// </summary>
    public void Copy(ListTarget source, ListTarget target, Material? material = null, int pass = 0) =>
        Add(
            new Command
            {
                Kind = Kind.Copy,
                Source = source,
                Target = target,
                Material = material,
                Pass = pass,
            }
        );

    public void DrawMesh(Mesh mesh, in Matrix4x4 world, Material material, int subMesh = 0, int pass = 0, PropertyBlock? block = null) =>
        Add(
            new Command
            {
                Kind = Kind.Draw,
                Mesh = mesh,
                Matrix = world,
                Material = material,
                Part = subMesh,
                Pass = pass,
                Block = block,
            }
        );

    /// <summary>Draws all parts of a renderer, with its own materials or another one.</summary>
    public void DrawRenderer(Renderer renderer, Material? material = null, int pass = 0) =>
        Add(
            new Command
            {
                Kind = Kind.DrawRenderer,
                Renderer = renderer,
                Material = material,
                Pass = pass,
            }
        );

    /// <summary>
    /// Allocates a temporary target that later commands and shaders access by name. The target is released automatically when the drawing has
    /// finished.
    /// </summary>
    public void GetTemporary(PropertyId name, in RenderTextureDescription description) =>
        Add(
            new Command
            {
                Kind = Kind.Take,
                Part = name,
                Description = description,
            }
        );

    public void ReleaseTemporary(PropertyId name) => Add(new Command { Kind = Kind.Release, Part = name });

    /// <summary>Runs all commands now, and restores the render target and the view afterwards.</summary>
    public void Run()
    {
        RunDuringRender();
        ReleaseTemporaries();
    }

    /// <summary>Runs all commands during a camera's rendering. The temporary targets stay available until the camera has finished.</summary>
    internal void RunDuringRender()
    {
        // Taken before the first command, so Current keeps its meaning even after the list has
        // switched targets.
        Drawing.State before = Drawing.Save();
        for (int i = 0; i < _count; i++)
            Run(in _commands[i], before);
        Drawing.Restore(before);
    }

    /// <summary>
    /// Clearing the dictionary keeps a second call from releasing the same textures again.
    /// </summary>
    internal void ReleaseTemporaries()
    {
        foreach (RenderTexture left in _temporaries.Values)
            RenderTexture.ReleaseTemporary(left);
        _temporaries.Clear();
    }

    private void Run(in Command command, in Drawing.State before)
    {
        switch (command.Kind)
        {
            case Kind.Target:
                // Current brings back the saved rectangle along with the target, so a camera that
                // covers only part of its target stays within it. The face is ignored here.
                if (command.Target == ListTarget.Current)
                    Drawing.SetTarget(before.Target, before.X, before.Y, before.Width, before.Height);
                else
                    Drawing.SetTarget(Find(command.Target, before), command.Face);
                break;
            case Kind.Clear:
                Drawing.Clear(command.Color, command.Depth, command.Value.Vector);
                break;
            case Kind.View:
                Drawing.SetViewProjection(command.Matrix, command.Projection);
                break;
            case Kind.Value:
                Shader.Globals.Table.Set(command.Part, command.Value);
                break;
            case Kind.Copy:
                // The overload with a texture sets Texture. The other one leaves it null, so
                // Source decides.
                Texture? source = command.Texture ?? Find(command.Source, before);
                if (command.Target == ListTarget.Current)
                {
                    Drawing.SetTarget(before.Target, before.X, before.Y, before.Width, before.Height);
                    Drawing.DrawFull(source, command.Material, command.Pass);
                }
                else
                    Drawing.Copy(source, Find(command.Target, before), command.Material, command.Pass);
                break;
            case Kind.Draw:
                Drawing.DrawMesh(command.Mesh!, command.Matrix, command.Material!, command.Part, command.Pass, command.Block);
                break;
            case Kind.DrawRenderer:
                Renderer? renderer = command.Renderer;
                // Checked at run time, because the mesh may have changed since the command was
                // added.
                if (renderer == null || renderer.DrawnMesh is not { } mesh)
                    break;
                for (int part = 0; part < mesh.SubMeshCount; part++)
                {
                    // Without a replacement material, parts beyond the renderer's materials are
                    // skipped: with 3 parts and 2 materials, part 2 isn't drawn. A replacement
                    // draws all 3.
                    Material? material = command.Material ?? (part < renderer._materials.Length ? renderer._materials[part] : null);
                    if (material != null)
                        Drawing.DrawMesh(mesh, renderer.Placement, material, part, command.Pass, renderer.BlockFor(part));
                }
                break;
            case Kind.Take:
                // If the name is already taken, its old texture must go back first. The assignment
                // below would otherwise drop the only reference the list has to it.
                Release(command.Part);
                RenderTexture taken = RenderTexture.GetTemporary(command.Description);
                _temporaries[command.Part] = taken;
                Shader.Globals.SetTexture(command.Part, taken);
                break;
            case Kind.Release:
                Release(command.Part);
                break;
        }
    }

    /// <summary>
    /// Tries the texture, then the name, then the saved target. Returns null for a name that isn't
    /// taken at this moment.
    /// </summary>
    private RenderTexture? Find(in ListTarget target, in Drawing.State before)
    {
        if (target.Texture is not null)
            return target.Texture;
        // A saved target without a colour texture, such as a depth-only one, gives its depth
        // texture.
        return target.Name != 0 ? _temporaries.GetValueOrDefault(target.Name) : before.Target.Color ?? before.Target.Depth;
    }

    /// <summary>
    /// Does nothing for an unknown name, so releasing twice is harmless.
    /// </summary>
    private void Release(int name)
    {
        if (_temporaries.Remove(name, out RenderTexture? old))
            RenderTexture.ReleaseTemporary(old);
    }

    private void SetGlobal(PropertyId id, in PropertyValue value) =>
        Add(
            new Command
            {
                Kind = Kind.Value,
                Part = id,
                Value = value,
            }
        );

    private void Add(in Command command)
    {
        // Doubles the array when it is full, from 8 to 16 and so on. This relies on the starting
        // length not being 0.
        if (_count == _commands.Length)
            Array.Resize(ref _commands, _count * 2);
        _commands[_count++] = command;
    }
}
