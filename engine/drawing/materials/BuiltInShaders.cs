namespace Engine;

/// <summary>The engine's own shaders. Games define further ones with <see cref="Shader.Define"/>.</summary>
public static class BuiltInShaders
{
    private static readonly ShaderPass _depth = new("Depth")
    {
        Defines = ["DEPTH_ONLY"],
        State = new RenderState { ColorMask = ColorMask.None },
    };

    /// <summary>The scene's light. Its values are set globally; the defaults are those of a sunny afternoon.</summary>
    private static readonly ShaderProperty[] _light =
    [
        ShaderProperty.Vector("_SunDirection", new Vector3(0.45f, 0.75f, -0.48f)),
        ShaderProperty.Color("_SunLightColor", new Color(1.05f, 0.87f, 0.62f)),
        ShaderProperty.Color("_UpSkyColor", new Color(0.3f, 0.41f, 0.6f)),
        ShaderProperty.Color("_DownSkyColor", new Color(0.24f, 0.2f, 0.17f)),
        ShaderProperty.Float("_ShadowGlobalIntensity", 0.85f),
        ShaderProperty.Float("_RimLightIntensity", 0.6f),
        ShaderProperty.Float("_SpecularFade", 1f),
        ShaderProperty.Color("zorvik_FogColor", new Color(0.76f, 0.85f, 0.92f)),
        ShaderProperty.Texture("_SunShadowMap"),
    ];

    private static readonly ShaderKeyword[] _lightKeywords =
    [
        ShaderKeyword.Branch("_HDR_ON"),
        ShaderKeyword.Branch("REFLECTION_DPM_ON"),
        ShaderKeyword.Branch("ZORVIK_FOG_LINEAR", "fog"),
        ShaderKeyword.Branch("ZORVIK_FOG_EXP", "fog"),
        ShaderKeyword.Branch("ZORVIK_FOG_EXP2", "fog"),
        ShaderKeyword.Branch("LOCALLIGHT_POINT", "local light"),
        ShaderKeyword.Branch("LOCALLIGHT_SPOT", "local light"),
    ];

    /// <summary>Lit by the sun and the sky, with soft shadows and fog.</summary>
    public static Shader Surface { get; } =
        Shader.Define(
            new ShaderDefinition("Engine/Surface", "surface.glsl")
            {
                Properties =
                [
                    .. _light,
                    ShaderProperty.Color("_Color", Color.White),
                    ShaderProperty.Texture("_MainTex"),
                    ShaderProperty.Float("_Gloss", 0.25f),
                    ShaderProperty.Float("_Shine", 0.15f),
                    ShaderProperty.Color("_Emission", Color.Black),
                ],
                Keywords = _lightKeywords,
                Passes = [new("Main"), _depth],
            }
        );

    /// <summary>A lit, transparent surface.</summary>
    public static Shader Glass { get; } =
        Shader.Define(
            Surface.Definition with
            {
                Name = "Engine/Glass",
                Source = "glass.glsl",
                Queue = RenderQueue.Transparent,
                Passes = [new("Main") { State = RenderState.Transparent }],
            }
        );

    /// <summary>Writes only depths. Drawn before glass of the same shape, so that only the nearest panes are visible.</summary>
    public static Shader Hull { get; } =
        Shader.Define(
            Surface.Definition with
            {
                Name = "Engine/Hull",
                Queue = RenderQueue.Transparent - 1,
                Passes = [new("Main") { Defines = _depth.Defines, State = _depth.State }],
            }
        );

    /// <summary>Texture times colour, unlit.</summary>
    public static Shader Unlit { get; } =
        Shader.Define(
            new ShaderDefinition("Engine/Unlit", "unlit.glsl")
            {
                Properties = [ShaderProperty.Color("_Color", Color.White), ShaderProperty.Texture("_MainTex")],
                Passes = [new("Main"), _depth],
            }
        );

    /// <summary>Unlit and transparent, for effects and flat images.</summary>
    public static Shader UnlitTransparent { get; } =
        Shader.Define(
            Unlit.Definition with
            {
                Name = "Engine/Unlit Transparent",
                Queue = RenderQueue.Transparent,
                Passes = [new("Main") { State = RenderState.Transparent with { Cull = CullMode.Off } }],
            }
        );

    /// <summary>Unlit, added to the background.</summary>
    public static Shader Additive { get; } =
        Shader.Define(
            Unlit.Definition with
            {
                Name = "Engine/Additive",
                Queue = RenderQueue.Transparent,
                Passes = [new("Main") { State = RenderState.Additive with { Cull = CullMode.Off } }],
            }
        );

    /// <summary>Dust and smoke: soft billboards, lit by the sun and the sky.</summary>
    public static Shader Particles { get; } =
        Shader.Define(
            new ShaderDefinition("Engine/Particles", "particles.glsl")
            {
                Queue = RenderQueue.Transparent,
                Properties =
                [
                    .. _light,
                    ShaderProperty.Color("_Color", Color.White),
                    ShaderProperty.Texture("_MainTex"),
                    ShaderProperty.Texture("_CameraDepthTexture"),
                    ShaderProperty.Float("_Roundness", 1f),
                    ShaderProperty.Float("_Softness", 0.5f),
                ],
                Keywords = _lightKeywords,
                Passes = [new("Main") { State = RenderState.Transparent with { Cull = CullMode.Off } }],
            }
        );

    /// <summary>Emissive particles that are added to the background, such as sparks and flames.</summary>
    public static Shader GlowingParticles { get; } =
        Shader.Define(
            Particles.Definition with
            {
                Name = "Engine/Particles Glowing",
                Defines = ["GLOW"],
                Passes = [new("Main") { State = RenderState.Additive with { Cull = CullMode.Off } }],
            }
        );

    public static Shader Sky { get; } =
        Shader.Define(
            new ShaderDefinition("Engine/Sky", "sky.glsl")
            {
                Queue = RenderQueue.Background,
                Properties =
                [
                    .. _light,
                    ShaderProperty.Color("_ZenithColor", Color.FromHex(0x3F8EDB)),
                    ShaderProperty.Color("_HorizonColor", Color.FromHex(0xDDEBF2)),
                    ShaderProperty.Float("_Clouds", 0.5f),
                    ShaderProperty.Texture("_CloudTex", CloudTexture.Get),
                ],
                Keywords = _lightKeywords,
                Passes =
                [
                    new("Main")
                    {
                        State = new RenderState { DepthWrite = 0, Cull = CullMode.Off },
                    },
                ],
            }
        );

    /// <summary>Canvases and text: images and glyphs in one draw call, clipped to a rectangle.</summary>
    public static Shader Ui { get; } =
        Shader.Define(
            new ShaderDefinition("Engine/UI", "ui.glsl")
            {
                Queue = RenderQueue.Transparent,
                Properties =
                [
                    ShaderProperty.Color("_Color", Color.White),
                    ShaderProperty.Texture("_MainTex"),
                    ShaderProperty.Texture("_LetterTex"),
                    ShaderProperty.Vector("_ClipRect", new Vector4(-1e9f, -1e9f, 1e9f, 1e9f)),
                ],
                Passes =
                [
                    new("Main")
                    {
                        State = RenderState.Transparent with
                        {
                            Cull = CullMode.Off,
                            SourceAlphaBlend = BlendFactor.One,
                            DestinationAlphaBlend = BlendFactor.OneMinusSourceAlpha,
                        },
                    },
                ],
            }
        );

    /// <summary>Draws a texture over a whole target.</summary>
    public static Shader Copy { get; } =
        Shader.Define(
            new ShaderDefinition("Engine/Copy", "unlit.glsl")
            {
                Properties = [ShaderProperty.Color("_Color", Color.White), ShaderProperty.Texture("_MainTex")],
                Passes = [new("Main") { State = RenderState.FullScreen }],
            }
        );

    /// <summary>A conspicuous replacement for a missing shader.</summary>
    public static Shader Missing { get; } = Shader.Define(new ShaderDefinition("Engine/Missing", "unlit.glsl") { Defines = ["MISSING"] });

    internal static Material CopyMaterial { get; } = new(Copy);

    // Without this static constructor, the shaders might not be registered until one of them is read.
    static BuiltInShaders() { }

    /// <summary>Registers the shaders above: the first access to this class runs the static constructor.</summary>
    internal static void Load() { }
}
