/*
 * Compiles shader variants into OpenGL programs and sets their uniforms before a draw. ProgramFor
 * looks a variant up in the shader's cache and calls Compile when it is absent; Compile links both
 * stages and lets FindSlots list the uniforms, or falls back to the built-in shader for missing
 * ones. For a draw, Use makes the program current, sends the values that may have changed through
 * SendFromMaterial and Send, and then binds the textures with BindSlot. The slots remember what
 * was sent, so _program must match the program that OpenGL has in use.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

internal sealed unsafe partial class GlDevice
{
    /// <summary>
    /// A shader's compiled variants by pass and keywords. A variant is null if neither it nor <see cref="BuiltInShaders.Missing"/> compiles.
    /// </summary>
    private sealed class GlShader(GlDevice device, Shader shader)
    {
        public readonly GlDevice Device = device;
        public readonly Dictionary<(int Pass, ulong Variant), GlProgram?> Programs = [];
        /// <summary>
        /// The result of the latest lookup, which spares consecutive draws the dictionary. Pass -1
        /// matches no real pass, so the first lookup misses.
        /// </summary>
        public (int Pass, ulong Variant, GlProgram? Program) Last = (-1, 0, null);
        public readonly Shader Shader = shader;
    }

    /// <summary>
    /// The top bit of a variant. Keywords take the bits from 0 up, by their position in the
    /// shader's definition, so a shader must not have a 64th keyword.
    /// </summary>
    private const ulong WithoutShadows = 1UL << 63;

    private static readonly KeywordSet _noKeywords = new();

    private GlProgram? _program;

    public override void WarmUp(Shader shader)
    {
        ulong most = shader.VariantMask;
        // On a software renderer, the keywords outside the variant mask that are on by default are
        // added to each variant compiled here, so that the key matches a draw with default
        // keywords. Elsewhere they stay out of the key.
        ulong branches = _isSoftwareRenderer ? shader.Resolve(_noKeywords) & ~most : 0;
        for (int pass = 0; pass < shader.PassCount; pass++)
        {
            ulong variant = 0;
            do
            {
                if (IsPossible(shader, variant))
                    ProgramFor(shader, pass, variant | branches);
                // Steps through all subsets of the mask's bits in rising order and returns to 0
                // after the last. With mask 101 the variants are 000, 001, 100 and 101. With an
                // empty mask the loop runs once, for the variant without keywords.
                variant = (variant - most) & most;
            } while (variant != 0);
        }
    }

    /// <summary>Returns whether a variant is possible: at most one keyword of a group can be enabled.</summary>
    private static bool IsPossible(Shader shader, ulong variant)
    {
        ShaderKeyword[] keywords = shader.Definition.Keywords;
        for (int i = 0; i < keywords.Length; i++)
        {
            // Compares each pair once. Keywords with an empty group name are independent of each
            // other, so the loop is skipped for them.
            for (int k = 0; k < i && keywords[i].Group.Length > 0; k++)
                if (((variant >> i) & (variant >> k) & 1) != 0 && keywords[i].Group == keywords[k].Group)
                    return false;
        }
        return true;
    }

    /// <summary>
    /// Returns the program for a pass and variant, compiling it at first use. The result is null
    /// only if the fallback shader fails as well.
    /// </summary>
    private GlProgram? ProgramFor(Shader shader, int pass, ulong variant)
    {
        // Sun shadows are compiled into the program, so turning them off needs another program.
        if (!QualitySettings.HasSunShadows)
            variant |= WithoutShadows;
        if (shader.OnDevice is not GlShader deviceShader || deviceShader.Device != this)
            shader.OnDevice = deviceShader = new GlShader(this, shader);
        if (deviceShader.Last.Pass == pass && deviceShader.Last.Variant == variant)
            return deviceShader.Last.Program;
        // A null or fallback result is stored like any other, so a broken variant is compiled and
        // logged once rather than at every draw.
        if (!deviceShader.Programs.TryGetValue((pass, variant), out GlProgram? program))
            deviceShader.Programs[(pass, variant)] = program = Compile(shader, pass, variant);
        deviceShader.Last = (pass, variant, program);
        return program;
    }

    private GlProgram? Compile(Shader shader, int pass, ulong variant)
    {
        uint name = _gl.CreateProgram();
        // Keeps the first error, because later ones, such as a failed link, often just follow from
        // it.
        string? fault = null;
        try
        {
            uint vertex = CompileStage(
                ShaderType.VertexShader,
                ShaderSources.Build(shader.Definition, pass, variant, _isSoftwareRenderer, isVertex: true),
                ref fault
            );
            uint fragment = CompileStage(
                ShaderType.FragmentShader,
                ShaderSources.Build(shader.Definition, pass, variant, _isSoftwareRenderer, isVertex: false),
                ref fault
            );
            _gl.AttachShader(name, vertex);
            _gl.AttachShader(name, fragment);
            // Locations take effect at linking, so they must be set before it. They equal the
            // channel numbers that the mesh code uses for its attributes, which lets any mesh be
            // drawn with any program.
            for (Channel channel = 0; channel <= Channel.Uv3; channel++)
                _gl.BindAttribLocation(name, (uint)channel, ShaderSources.AttributeNames[(int)channel]);
            _gl.LinkProgram(name);
            // OpenGL only marks an attached shader for deletion here and frees it together with
            // the program.
            _gl.DeleteShader(vertex);
            _gl.DeleteShader(fragment);
            if (_gl.GetProgram(name, ProgramPropertyARB.LinkStatus) == 0)
                fault ??= _gl.GetProgramInfoLog(name);
        }
        catch (IOException error)
        {
            fault = error.Message;
        }
        if (fault is not null)
        {
            Log.Error($"The shader {shader.Name}, pass {shader.GetPassName(pass)}, doesn't compile: {fault.Trim()}", shader);
            _gl.DeleteProgram(name);
            // The check ends the recursion: if the fallback itself doesn't compile, there is
            // nothing left to try. Otherwise the broken variant shares the fallback's program.
            return ReferenceEquals(shader, BuiltInShaders.Missing) ? null : ProgramFor(BuiltInShaders.Missing, 0, 0);
        }
        var program = new GlProgram(this, name);
        FindSlots(program, shader);
        return program;
    }

    /// <summary>
    /// Returns the shader's name even if compiling failed; the caller has to look at the fault,
    /// which is left alone if an earlier stage already set it.
    /// </summary>
    private uint CompileStage(ShaderType stage, string source, ref string? fault)
    {
        uint name = _gl.CreateShader(stage);
        _gl.ShaderSource(name, source);
        _gl.CompileShader(name);
        if (_gl.GetShader(name, ShaderParameterName.CompileStatus) == 0)
            fault ??= _gl.GetShaderInfoLog(name);
        return name;
    }

    private void FindSlots(GlProgram program, Shader shader)
    {
        // Uniform1 below acts on the program in use, so this one must be current before its
        // samplers get their units.
        _gl.UseProgram(program.Name);
        _program = program;
        var slots = new List<GlProgram.Slot>();
        int units = 0;
        int count = _gl.GetProgram(program.Name, ProgramPropertyARB.ActiveUniforms);
        for (uint i = 0; i < count; i++)
        {
            string name = _gl.GetActiveUniform(program.Name, i, out int size, out UniformType type);
            int place = _gl.GetUniformLocation(program.Name, name);
            // OpenGL reports an array by its first element, such as "_Values[0]". Properties are
            // stored under the plain name, so the suffix goes, but only after the location was
            // looked up.
            name = name.Replace("[0]", "");
            if (name == "_ObjectToWorld")
                program.WorldLocation = place;
            else if (name == "_Keywords")
                program.KeywordsLocation = place;
            else
            {
                int unit = -1;
                if (type is UniformType.Sampler2D or UniformType.SamplerCube or UniformType.Sampler2DShadow)
                {
                    // Samplers are numbered 0, 1, 2 and so on in the order found. The number is
                    // written to the program once; later only the textures bound to the units
                    // change.
                    unit = units++;
                    _gl.Uniform1(place, unit);
                }
                PropertyId id = name;
                slots.Add(
                    new GlProgram.Slot
                    {
                        Id = id,
                        Location = place,
                        Size = size,
                        Type = type,
                        Unit = unit,
                        Property = Array.Find(shader.Definition.Properties, property => property.Id == id),
                    }
                );
            }
        }
        program.Slots = [.. slots];
        // Parallel to Slots: an index found here is also the index of the slot.
        program.SlotIds = [.. slots.Select(slot => slot.Id)];
        program.TextureSlots = [.. Enumerable.Range(0, slots.Count).Where(i => slots[i].Unit >= 0)];
    }

    /// <summary>
    /// Updates the program's uniforms. Each value comes from the first source that has it: the renderer's property block, the material, the globals,
    /// the defaults.
    /// </summary>
    private void Use(GlProgram program, in DrawCall call)
    {
        bool isOther = !ReferenceEquals(_program, program);
        if (isOther)
        {
            _gl.UseProgram(program.Name);
            _program = program;
        }

        Material material = call.Material;
        PropertyTable globals = Shader.Globals.Table;
        bool isStale =
            !ReferenceEquals(program.Material, material)
            || program.MaterialVersion != material.Values.Version
            || program.GlobalVersion != globals.Version;
        // Another material, or a changed version of its values or of the globals, resends all
        // slots. That also clears their block marks, so no block values are left afterwards.
        if (isStale)
        {
            program.Material = material;
            program.MaterialVersion = material.Values.Version;
            program.GlobalVersion = globals.Version;
            for (int i = 0; i < program.Slots.Length; i++)
                SendFromMaterial(ref program.Slots[i], call, globals);
            program.HasBlockValues = false;
        }

        PropertyTable? block = call.Block?.Table;
        // An earlier draw left values of its block in the program. Slots that the new block
        // doesn't set go back to the material's value; otherwise they would leak into this draw.
        // The flag is rebuilt from the slots that stay marked.
        if (program.HasBlockValues)
        {
            program.HasBlockValues = false;
            for (int i = 0; i < program.Slots.Length; i++)
            {
                ref GlProgram.Slot slot = ref program.Slots[i];
                if (slot.IsFromBlock && block?.Has(slot.Id) != true)
                    SendFromMaterial(ref slot, call, globals);
                program.HasBlockValues |= slot.IsFromBlock;
            }
        }
        if (block is not null)
        {
            ReadOnlySpan<int> ids = block.Ids;
            for (int i = 0; i < ids.Length; i++)
            {
                // A block may hold values that this program doesn't use; they are skipped.
                int index = program.SlotIds.AsSpan().IndexOf(ids[i]);
                if (index < 0)
                    continue;
                Send(ref program.Slots[index], block.Values[i]);
                program.Slots[index].IsFromBlock = program.HasBlockValues = true;
            }
        }

        // Done for every draw, even if no value changed: the units are shared by all programs, and
        // a texture may have been destroyed or become the render target since.
        foreach (int index in program.TextureSlots)
        {
            ref GlProgram.Slot slot = ref program.Slots[index];
            BindSlot(ref slot);
        }

        int keywords = (int)material.KeywordsFor(call.Shader);
        // A negative location means that the program has no such uniform. The mask last sent is
        // remembered to skip equal values.
        if (program.KeywordsLocation >= 0 && program.KeywordMask != keywords)
            _gl.Uniform1(program.KeywordsLocation, program.KeywordMask = keywords);
        if (program.WorldLocation >= 0)
            _gl.UniformMatrix4(program.WorldLocation, 1, false, in call.World.M00);
    }

    private void SendFromMaterial(ref GlProgram.Slot slot, in DrawCall call, PropertyTable globals)
    {
        slot.IsFromBlock = false;
        int index = call.Material.Values.IndexOf(slot.Id);
        if (index >= 0)
            Send(ref slot, call.Material.Values.Values[index]);
        else if ((index = globals.IndexOf(slot.Id)) >= 0)
            Send(ref slot, globals.Values[index]);
        else if ((index = call.Shader.Defaults.IndexOf(slot.Id)) >= 0)
            Send(ref slot, call.Shader.Defaults.Values[index]);
        else
            Send(ref slot, default);
    }

    private void Send(ref GlProgram.Slot slot, in PropertyValue value)
    {
        if (slot.Unit >= 0)
        {
            // Only remembered here. Use binds the textures once all values are settled.
            slot.Texture = value.Texture;
            return;
        }
        if (value.Reference is float[] numbers)
        {
            SendNumbers(slot, numbers);
            // The array's content may change while the reference stays the same, so arrays are
            // sent without comparison. Forgetting the last vector makes the next one go out even
            // if it equals the one before the array.
            slot.IsKnown = false;
            return;
        }
        // Skip a value that the program already has. Most draws of a program differ in only a few values.
        Vector4 v = value.Vector;
        if (slot.IsKnown && slot.Last.Equals(v))
            return;
        slot.Last = v;
        slot.IsKnown = true;
        switch (slot.Type)
        {
            case UniformType.Float:
                _gl.Uniform1(slot.Location, v.X);
                break;
            case UniformType.FloatVec2:
                _gl.Uniform2(slot.Location, v.X, v.Y);
                break;
            case UniformType.FloatVec3:
                _gl.Uniform3(slot.Location, v.X, v.Y, v.Z);
                break;
            case UniformType.FloatVec4:
                _gl.Uniform4(slot.Location, v.X, v.Y, v.Z, v.W);
                break;
            case UniformType.Int or UniformType.Bool:
                _gl.Uniform1(slot.Location, (int)v.X);
                break;
        }
    }

    private void SendNumbers(in GlProgram.Slot slot, float[] numbers)
    {
        int parts = slot.Type switch
        {
            UniformType.FloatMat4 => 16,
            UniformType.FloatVec4 => 4,
            UniformType.FloatVec3 => 3,
            UniformType.FloatVec2 => 2,
            _ => 1,
        };
        // Limits the upload to what both the uniform and the array hold. With 12 floats for a vec4
        // array of size 10, 3 elements are sent. An array too short for one element sends nothing,
        // which also keeps numbers[0] from failing on an empty array.
        uint count = (uint)Math.Min(slot.Size, numbers.Length / parts);
        if (count == 0)
            return;
        switch (slot.Type)
        {
            case UniformType.FloatMat4:
                _gl.UniformMatrix4(slot.Location, count, false, in numbers[0]);
                break;
            case UniformType.FloatVec4:
                _gl.Uniform4(slot.Location, count, in numbers[0]);
                break;
            case UniformType.Float:
                _gl.Uniform1(slot.Location, count, in numbers[0]);
                break;
        }
    }

    private void BindSlot(ref GlProgram.Slot slot)
    {
        Texture? texture = slot.Texture;
        // Covers a missing value, a destroyed texture and one of the wrong kind, so that the
        // sampler still has something valid to read.
        if (texture is null || texture.IsDestroyed || !IsCompatible(texture, slot.Type))
            texture = StandInFor(slot);
        // A texture can't be read while it is the render target.
        if (ReferenceEquals(texture, _target.Color) || ReferenceEquals(texture, _target.Depth))
            texture = StandInFor(slot);
        BindTo(slot.Unit, Prepare(texture));
    }

    /// <summary>
    /// The kind of texture must match the sampler exactly: a shadow map is refused by a plain 2D
    /// sampler, and an ordinary texture by a shadow sampler.
    /// </summary>
    private static bool IsCompatible(Texture texture, UniformType type)
    {
        bool isShadow = texture is RenderTexture { ColorFormat: RenderTextureFormat.ShadowMap };
        return texture.IsCube == (type is UniformType.SamplerCube) && isShadow == (type is UniformType.Sampler2DShadow);
    }

    /// <summary>
    /// Picks a replacement of the kind that the sampler expects. A plain 2D sampler takes the
    /// default texture declared by the shader's property, or white if there is none.
    /// </summary>
    private Texture StandInFor(in GlProgram.Slot slot) =>
        slot.Type switch
        {
            UniformType.SamplerCube => Texture.EmptyCube,
            UniformType.Sampler2DShadow => _noShadow ??= new RenderTexture(1, 1, 24, RenderTextureFormat.ShadowMap),
            _ => slot.Property?.DefaultTexture?.Invoke() ?? Texture.White,
        };

    /// <summary>
    /// Created when a shadow sampler first lacks a usable texture, then kept for later draws.
    /// </summary>
    private RenderTexture? _noShadow;
}
