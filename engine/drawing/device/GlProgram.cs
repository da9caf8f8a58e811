using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A compiled variant of a pass, and the values last sent to it.</summary>
internal sealed class GlProgram(GlDevice device, uint name) : GlName(device, GlKind.Program, name)
{
    /// <summary>A uniform of the program.</summary>
    public struct Slot
    {
        public int Id;
        public int Location;
        public int Size;
        public UniformType Type;

        /// <summary>The texture unit; -1 for uniforms that aren't textures.</summary>
        public int Unit;
        public ShaderProperty? Property;
        public Texture? Texture;

        /// <summary>Whether the value last sent came from the renderer's property block.</summary>
        public bool IsFromBlock;
        public Vector4 Last;
        public bool IsKnown;
    }

    public Slot[] Slots = [];
    public int[] SlotIds = [];
    public int[] TextureSlots = [];
    public int WorldLocation = -1;
    public int KeywordsLocation = -1;

    public Material? Material;
    public int MaterialVersion;
    public int GlobalVersion;
    public int KeywordMask = -1;
    public bool HasBlockValues;
}
