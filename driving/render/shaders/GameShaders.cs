/*
 * Registers the game's shaders under the names in the constants, so that materials can find them
 * by name. The runtime calls Define when the assembly loads; it adds the sources, runs the
 * definitions of the other parts of the class, and then builds the rest. Many shaders start from a
 * built-in definition and change a copy through a with expression, which leaves the built-in one
 * as it was. WithOwnShadow extends a definition and returns it, while DefineWithGhost registers a
 * definition together with its see-through variant.
 */
using System.Runtime.CompilerServices;
using Zorvik.Racing.Rendering;

namespace Zorvik.Graphics;

/// <summary>Defines the game's own shaders.</summary>
internal static partial class GameShaders
{
    /// <summary>The shader for a car's paint and livery.</summary>
    public const string CarBody = "Vehicle/Kivo/Opaque";

    /// <summary>The shader for drops on the image.</summary>
    public const string RainDroplets = "Zorvik/Legacy/FX/RainDroplet";

    public const string RainFall = "Zorvik/Legacy/FX/RainFall";

    /// <summary>The shader for ground that becomes wet in the rain.</summary>
    public const string Ground = "Track/Kivo/Ground";

    // The keywords for wet ground, and for ground that stays dry in the rain.
    public const string WetKeyword = "_MODE_WET";
    public const string DryKeyword = "_MODE_DRY";

    /// <summary>The keyword for meshes that were merged from several moving parts of a car.</summary>
    public const string MergedPartsKeyword = "CUSTOM_MATRIX";

    /// <summary>The shader for a floor that reflects the objects on it.</summary>
    public const string MirrorFloor = "Scenery/Kivo/MirrorFloor";

    // The shaders for a car's unpainted solid parts, wheels and transparent parts.
    public const string CarOpaque = "Zorvik/Legacy/Vehicle/Opaque";
    public const string CarWheel = "Zorvik/Legacy/Vehicle/Wheel";
    public const string CarAlpha = "Zorvik/Legacy/Vehicle/Alpha";

    /// <summary>The shader for shade below cars that aren't in a race.</summary>
    public const string CarShade = "Zorvik/Legacy/Vehicle/Shade";

    /// <summary>The suffix of a shader's transparent variant.</summary>
    public const string Ghost = "Ghost";

    /// <summary>The opacity of a ghost, from 0 for invisible to 1.</summary>
    public const string Ghostitude = "_ghostitude";

    // The shaders for car lamps and the glow around them.
    public const string VehicleLight = "Zorvik/Legacy/Vehicle/Light";
    public const string VehicleLightGlow = "Zorvik/Legacy/Vehicle/LightAdditive";

    // The shaders for headlights and rear lights that shine on the road.
    public const string FrontProjector = "Zorvik/Legacy/Vehicle/FrontProjector";
    public const string BackProjector = "Zorvik/Legacy/Vehicle/BackProjector";

    // The shaders for shadows of cars on the road.
    public const string VehicleShadow = "Zorvik/Legacy/Vehicle/Shadow";
    public const string VehicleDepths = "Zorvik/Legacy/Lightmap/RenderZVehicle";

    /// <summary>The shader for light from street lamps on the road.</summary>
    public const string LampPool = "Track/Kivo/LampPool";

    /// <summary>The shader for blurred images in the user interface.</summary>
    public const string BackgroundBlur = "Zorvik/UI/Blur";

    /// <summary>The shader for hot air behind cars.</summary>
    public const string HeatHaze = "Zorvik/Legacy/Vehicle/HeatHaze";

    /// <summary>
    /// Added to the properties of the solid car parts, the car body and the ground, so reflections
    /// are set up on all three in the same way.
    /// </summary>
    private static readonly ShaderProperty[] _reflectionProperties =
    [
        ShaderProperty.Texture(ReflectionManager.CubeMapProperty),
        ShaderProperty.Texture("_DPMFrontTex"),
        ShaderProperty.Texture("_DPMBackTex"),
        ShaderProperty.Float("_LocalReflectionActivated"),
    ];

    /// <summary>
    /// Each shader here that takes this keyword also takes _reflectionProperties, which hold the
    /// front and back textures that it needs.
    /// </summary>
    private static readonly ShaderKeyword _dualParaboloidKeyword = ShaderKeyword.Branch(ReflectionManager.DPM_ENVMAP_ON);

    /// <summary>
    /// Used both by the visible car shaders and by the shaders that render depths. A merged mesh
    /// needs its parts moved alike in both, or its shadow wouldn't match the car.
    /// </summary>
    private static readonly ShaderKeyword _mergedPartsKeyword = ShaderKeyword.Branch(MergedPartsKeyword);

    /// <summary>
    /// The runtime calls this once, before other code of the assembly uses its types. The attribute
    /// requires a static method without parameters or a result, and it must be at least internal.
    /// </summary>
    [ModuleInitializer]
    internal static void Define()
    {
        // The sources come first, because the definitions below refer to them by file name, such
        // as "minimap.glsl".
        ShaderSources.Add(typeof(GameShaders).Assembly);
        DefinePostProcessEffects();
        DefineRibbons();
        DefineLightmaps();
        DefineClouds();
        Shader.Define(
            new ShaderDefinition("Zorvik/Legacy/FX/DownSampler", "down-sampler.glsl")
            {
                Properties = [ShaderProperty.Texture("_MainTex")],
                Passes = [new("Main") { State = RenderState.FullScreen }],
            }
        );
        // The map is drawn in the overlay queue and ignores depths, so objects in the scene can't
        // cover it.
        Shader.Define(
            new ShaderDefinition("Zorvik/UI/Minimap", "minimap.glsl")
            {
                Queue = RenderQueue.Overlay,
                Properties = [ShaderProperty.Color("_Color", Color.White), ShaderProperty.Float("_Shape")],
                Passes = [new("Main") { State = RenderState.Transparent with { Cull = CullMode.Off, DepthTest = DepthTest.Always } }],
            }
        );
        // The two passes share a source. "Flatten" runs it without defines, and "Blur" selects the
        // other part.
        Shader.Define(
            new ShaderDefinition(ReflectionManager.ReflectionShader, "reflection-blur.glsl")
            {
                Properties =
                [
                    ShaderProperty.Texture("_MainTex"),
                    ShaderProperty.Texture("_DPMFrontTex"),
                    ShaderProperty.Texture("_DPMBackTex"),
                ],
                Passes =
                [
                    new("Flatten") { State = RenderState.FullScreen },
                    new("Blur") { State = RenderState.FullScreen, Defines = ["BLUR"] },
                ],
            }
        );
        // Runs the same source as the shader above, but FROM_CUBE makes it start from a single
        // texture instead of a front and a back one. It has no blur pass of its own.
        Shader.Define(
            new ShaderDefinition(ReflectionManager.ReflectionCubeShader, "reflection-blur.glsl")
            {
                Properties = [ShaderProperty.Texture("_MainTex")],
                Passes = [new("Flatten") { State = RenderState.FullScreen, Defines = ["FROM_CUBE"] }],
            }
        );
        // All four passes compile the same source. Three have a define that selects their step,
        // and "Composite" is what remains without one.
        Shader.Define(
            new ShaderDefinition(RainDroplets, "rain-droplet.glsl")
            {
                Properties =
                [
                    ShaderProperty.Texture("_MainTex"),
                    ShaderProperty.Texture("_RainDropletTex"),
                    ShaderProperty.Texture("_DistortionTex"),
                ],
                Passes =
                [
                    new("Drops")
                    {
                        // The separate alpha factors make the alpha of overlapping drops build up
                        // as coverage. Two drops of 0.5 give 0.5 + 0.5 * 0.5 = 0.75, whereas
                        // multiplying the source alpha by itself would give only 0.5.
                        State = RenderState.Transparent with
                        {
                            Cull = CullMode.Off,
                            DepthTest = DepthTest.Always,
                            SourceAlphaBlend = BlendFactor.One,
                            DestinationAlphaBlend = BlendFactor.OneMinusSourceAlpha,
                        },
                        Defines = ["DROPS"],
                    },
                    new("Blur") { State = RenderState.FullScreen, Defines = ["BLUR"] },
                    new("Refraction") { State = RenderState.FullScreen, Defines = ["REFRACTION"] },
                    new("Composite") { State = RenderState.FullScreen },
                ],
            }
        );
        ShaderDefinition surface = BuiltInShaders.Surface.Definition;
        // The new list of passes replaces the surface's list, including its depth pass, so rain
        // casts no shadow. Culling is off to show the rain from both sides.
        Shader.Define(
            surface with
            {
                Name = RainFall,
                Source = "rain-fall.glsl",
                Queue = RenderQueue.Transparent,
                Passes = [new("Main") { State = RenderState.Transparent with { Cull = CullMode.Off } }],
            }
        );
        // The passes and keywords of the surface stay as they are. The transparent default gives a
        // floor without a reflection image nothing to mirror.
        Shader.Define(
            surface with
            {
                Name = MirrorFloor,
                Source = "mirror-floor.glsl",
                Properties = [.. surface.Properties, ShaderProperty.Texture("_PlanarReflectionTex", static () => Texture.Transparent)],
            }
        );
        // Shadow support is added before the call, because DefineWithGhost registers what it
        // receives at once. Both "Zorvik/Legacy/Vehicle/Opaque" and
        // "Zorvik/Legacy/Vehicle/OpaqueGhost" therefore have it.
        DefineWithGhost(
            WithOwnShadow(
                surface with
                {
                    Name = CarOpaque,
                    Source = "mirror.glsl",
                    Properties = [.. surface.Properties, .. _reflectionProperties],
                    Keywords = [.. surface.Keywords, _dualParaboloidKeyword],
                }
            )
        );
        // The surface's own _MainTex is filtered out before the new one is added. Otherwise the
        // list would hold the same name twice, with two different defaults.
        DefineWithGhost(
            WithOwnShadow(
                surface with
                {
                    Name = CarWheel,
                    Source = "wheel.glsl",
                    // Dirt textures are transparent by default, so that wheels without them show their own colours.
                    Properties =
                    [
                        .. surface.Properties.Where(static property => property.Name != "_MainTex"),
                        ShaderProperty.Texture("_MainTex", static () => Texture.Transparent),
                        ShaderProperty.Texture("_MainTex2", static () => Texture.Transparent),
                        ShaderProperty.Float("_BlendCoefficient"),
                        ShaderProperty.Float("_WheelSpeed"),
                        ShaderProperty.Float("_selfShadow"),
                    ],
                    Keywords = [.. surface.Keywords, ShaderKeyword.Branch("TEXTURE_BLEND"), ShaderKeyword.Branch("HIGH_SPEED_ON")],
                }
            )
        );
        // Keeps the queue of the built-in glass, and DefineWithGhost decides by that queue which
        // kind of ghost to make. Shadow support isn't added here.
        DefineWithGhost(BuiltInShaders.Glass.Definition with { Name = CarAlpha, Source = "vehicle.glsl" });
        // Based on glass like the shader above, but registered without a ghost, so no name with
        // the Ghost suffix exists for it.
        Shader.Define(
            BuiltInShaders.Glass.Definition with
            {
                Name = CarShade,
                Source = "car-shade.glsl",
                Properties = [.. BuiltInShaders.Glass.Definition.Properties, ShaderProperty.Float("_fade")],
            }
        );
        // The surface is passed on because the lamps and the car's shadow reuse its properties and
        // keywords.
        DefineLampsAndShadows(surface);
        // Billboards have soft outlines, so they are drawn after the background. Without a depth pass, they cast no shadow.
        Shader.Define(
            surface with
            {
                Name = TrackCommon.BillboardTrackManager.DefaultShaderName,
                Source = "billboard.glsl",
                Queue = SceneQueues.FirstBillboard,
                Properties = [.. surface.Properties, ShaderProperty.Texture("_NormalTex"), ShaderProperty.Float("_tangentPosition")],
                Passes =
                [
                    new("Main")
                    {
                        // Writing depths hides whatever is drawn later behind a billboard. The
                        // mask leaves out alpha, so the soft outlines don't change the alpha of
                        // the image.
                        State = RenderState.Transparent with
                        {
                            DepthWrite = 1,
                            Cull = CullMode.Off,
                            ColorMask = ColorMask.Red | ColorMask.Green | ColorMask.Blue,
                        },
                    },
                ],
            }
        );
        // The define is appended to those of the surface, because assigning a new list would lose
        // them. The wet and dry keywords share the group "weather" as alternatives. A lightmap
        // scale of 1 and offset of 0 leave its coordinates unchanged until a material sets others.
        Shader.Define(
            surface with
            {
                Name = Ground,
                Source = "ground.glsl",
                Defines = [.. surface.Defines, "BAKED_SKY"],
                Tags = _opaqueShadowTags,
                Properties =
                [
                    .. surface.Properties,
                    .. _reflectionProperties,
                    ShaderProperty.Texture("_WetTexture"),
                    ShaderProperty.Vector("_WetTextureTiling", Vector4.One),
                    ShaderProperty.Float("_RainLevel"),
                    ShaderProperty.Float("_Absorption"),
                    ShaderProperty.Texture(Lightmaps.TextureName),
                    ShaderProperty.Vector(Lightmaps.ScaleOffsetName, new Vector4(1f, 1f, 0f, 0f)),
                    ShaderProperty.Vector("lightmapChannelMask"),
                ],
                Keywords =
                [
                    .. surface.Keywords,
                    _dualParaboloidKeyword,
                    ShaderKeyword.Branch(TrackCommon.RuntimeLightmapTools.LightmapKeyword),
                    ShaderKeyword.Branch(WetKeyword, "weather"),
                    ShaderKeyword.Branch(DryKeyword, "weather"),
                ],
            }
        );
        // As with the wheels, _MainTex is replaced rather than added twice. Its transparent
        // default lets the paint show on a car without a livery, and the tattoo texture has the
        // same default. The keywords for bright, matte and carbon paint share the group "paint" as
        // alternatives.
        ShaderDefinition carBody = surface with
        {
            Name = CarBody,
            Source = "car-body.glsl",
            Properties =
            [
                .. surface.Properties.Where(static property => property.Name != "_MainTex"),
                .. _reflectionProperties,
                ShaderProperty.Texture("_MainTex", static () => Texture.Transparent),
                .. GetPaintLayerProperties(1),
                .. GetPaintLayerProperties(2),
                .. GetPaintLayerProperties(3),
                ShaderProperty.Texture("_RoughCubeMapTex", static () => Texture.Transparent),
                ShaderProperty.Texture("_TatooTex", static () => Texture.Transparent),
                ShaderProperty.Texture("_CarbonTex"),
                ShaderProperty.Color("_carbonColor", Color.White),
                ShaderProperty.Color("_rampColorA", Color.White),
                ShaderProperty.Color("_rampColorB", Color.Black),
                ShaderProperty.Float("_rampExposant", 5f),
                ShaderProperty.Float("_reflectivity", 1f),
            ],
            Keywords =
            [
                .. surface.Keywords,
                _dualParaboloidKeyword,
                ShaderKeyword.Branch("_MODE_BRIGHT", "paint"),
                ShaderKeyword.Branch("_MODE_MATTE", "paint"),
                ShaderKeyword.Branch("_MODE_CARBON", "paint"),
            ],
        };
        // Registers "Vehicle/Kivo/Opaque" and "Vehicle/Kivo/OpaqueGhost", both with shadow
        // support.
        DefineWithGhost(WithOwnShadow(carBody));
    }

    /// <summary>
    /// The layer number ends each name: layer 2 gives _Color2, _specularCoeff2, _SpecularPow2 and
    /// _reflectionBoost2. The colour is clear by default, so a layer that no material sets adds no
    /// paint.
    /// </summary>
    private static ShaderProperty[] GetPaintLayerProperties(int layer) =>
        [
            ShaderProperty.Color($"_Color{layer}", Color.Clear),
            ShaderProperty.Float($"_specularCoeff{layer}", 1.5f),
            ShaderProperty.Float($"_SpecularPow{layer}", 590f),
            ShaderProperty.Float($"_reflectionBoost{layer}", 1.5f),
        ];

    /// <summary>Defines a shader and its variant for ghosts. Players see the road through a ghost, but not the inside of the car.</summary>
    private static void DefineWithGhost(ShaderDefinition sheet)
    {
        Shader.Define(sheet);
        // The queue alone decides this. A sheet whose queue comes before the transparent one
        // counts as solid and gets a hull pass in its ghost.
        bool isSolid = sheet.Queue < RenderQueue.Transparent;
        // Takes the place of all the sheet's own passes in the ghost, so changes to those passes
        // don't reach it.
        ShaderPass seen = new("Main") { State = RenderState.Transparent };
        // Copies the first pass of the built-in hull shader under another name, and so relies on
        // that shader having at least one pass.
        ShaderPass depths = BuiltInShaders.Hull.Definition.Passes[0] with { Name = "Hull" };
        // Underlay is the index of the hull pass in Passes, so the two must change together, and
        // -1 means that there is none. A solid sheet gets the passes "Main" and "Hull" with the
        // define GHOST. A transparent one gets only "Main", with GHOST and CLEAR. The queue isn't
        // changed, so a ghost keeps that of its sheet.
        Shader.Define(
            sheet with
            {
                Name = sheet.Name + Ghost,
                Defines = [.. sheet.Defines, "GHOST", .. isSolid ? (ReadOnlySpan<string>)[] : ["CLEAR"]],
                Properties = [.. sheet.Properties, ShaderProperty.Float(Ghostitude, 1f)],
                Passes = isSolid ? [seen, depths] : [seen],
                Underlay = isSolid ? 1 : -1,
            }
        );
    }

    /// <summary>
    /// Returns the shader with support for the shadow that a car casts on itself and on the road. Other shaders don't support it, because it is slow
    /// without a graphics card.
    /// </summary>
    private static ShaderDefinition WithOwnShadow(ShaderDefinition sheet) =>
        sheet with
        {
            Defines = [.. sheet.Defines, "OWN_SHADOW"],
            Properties = [.. sheet.Properties, ShaderProperty.Texture("_VehicleShadowMap"), ShaderProperty.Color("_shadow", Color.White)],
            Keywords = [.. sheet.Keywords, ShaderKeyword.Branch(ShadowMap.ShadowEnabledKeyword), _mergedPartsKeyword],
        };

    /// <summary>
    /// Registers the lamps and what cars and street lamps cast on the road, then the interface
    /// blur, the hot air and the depth shaders. Only the lamps get a ghost.
    /// </summary>
    private static void DefineLampsAndShadows(ShaderDefinition surface)
    {
        // A new definition rather than a copy of the surface, so the surface's defines don't carry
        // over. Its properties, keywords and passes are taken one by one.
        var lamps = new ShaderDefinition(VehicleLight, "vehicle-light.glsl")
        {
            Properties = [.. surface.Properties, ShaderProperty.Color("_lightMask", Color.Black)],
            Keywords = surface.Keywords,
            Passes = surface.Passes,
        };
        DefineWithGhost(lamps);
        // Derived from the lamps, so it accepts the same properties, including _lightMask. GLOW
        // selects the other part of the source, and the single additive pass replaces those of the
        // surface.
        Shader.Define(
            lamps with
            {
                Name = VehicleLightGlow,
                Defines = ["GLOW"],
                Queue = RenderQueue.Transparent,
                Passes = [new("Main") { State = RenderState.Additive }],
            }
        );

        // The shadow and the light both multiply the colours of the road. The shadow is drawn first.
        RenderState multiplied = RenderState.Transparent with
        {
            SourceBlend = BlendFactor.DestinationColor,
            DestinationBlend = BlendFactor.Zero,
            Cull = CullMode.Off,
        };
        // The blend factors give source times road. A shadow value of 0.6 on a road of 0.5 leaves
        // 0.3, and a value of 1 changes nothing.
        Shader.Define(
            WithOwnShadow(
                new ShaderDefinition(VehicleShadow, "vehicle-shadow.glsl")
                {
                    Queue = SceneQueues.CarShadow,
                    Properties = [.. surface.Properties, ShaderProperty.Float("_power", 1f)],
                    Keywords = surface.Keywords,
                    Passes = [new("Main") { State = multiplied }],
                }
            )
        );
        // With both factors at One, this light is added instead of multiplied: 0.2 on a road of
        // 0.5 gives 0.7. Even a black road is lit.
        Shader.Define(
            new ShaderDefinition(LampPool, "lamp-pool.glsl")
            {
                Queue = SceneQueues.CarLight,
                Passes = [new("Main") { State = multiplied with { SourceBlend = BlendFactor.One, DestinationBlend = BlendFactor.One } }],
            }
        );
        // The factors give light times road plus road, so the road is brightened in proportion to
        // its own colour. Light of 0.5 on a road of 0.4 gives 0.2 + 0.4 = 0.6, and a black road
        // stays black.
        var projector = new ShaderDefinition(FrontProjector, "vehicle-projector.glsl")
        {
            Queue = SceneQueues.CarLight,
            Passes = [new("Main") { State = multiplied with { DestinationBlend = BlendFactor.One } }],
        };
        Shader.Define(projector);
        // The copy keeps the queue and the blending of the front projector. Only the name and the
        // BACK define differ.
        Shader.Define(projector with { Name = BackProjector, Defines = ["BACK"] });

        // Keeps the queue, passes and keywords of the built-in interface shader, so a blurred
        // image can stand among other interface elements.
        Shader.Define(
            BuiltInShaders.Ui.Definition with
            {
                Name = BackgroundBlur,
                Source = "ui-blur.glsl",
                Properties = [.. BuiltInShaders.Ui.Definition.Properties, ShaderProperty.Float("_BlurSize", 0.03f)],
            }
        );

        // Only the third pass is visible. It distorts a copy of the image.
        ShaderPass unseen = new("Main") { State = RenderState.Transparent with { ColorMask = ColorMask.None } };
        // The first two passes differ only in name and write no colour. They hold the indices 0
        // and 1, which puts the haze at index 2, so removing one would shift it. The haze reads
        // the image from _ZorvikGrabBuffer.
        Shader.Define(
            new ShaderDefinition(HeatHaze, "heat-haze.glsl")
            {
                Queue = RenderQueue.Transparent,
                Properties = [ShaderProperty.Texture("_ZorvikGrabBuffer"), ShaderProperty.Vector("_Scale", Vector4.One)],
                Passes =
                [
                    unseen,
                    unseen with
                    {
                        Name = "Shape",
                    },
                    new("Haze") { State = RenderState.Transparent with { Cull = CullMode.Off }, Defines = ["HAZE"] },
                ],
            }
        );

        // Both names get the same definition, so a merged car mesh works with either. The lightmap
        // depth shader uses this source too, but with the define BIASED and without the keyword
        // for merged parts.
        ReadOnlySpan<string> depthShaders = [ShadowMap.RenderZShaderName, VehicleDepths];
        foreach (string name in depthShaders)
        {
            // Culling is off, so faces turned away from the light also leave their depth, and thin
            // or open parts still cast a shadow.
            Shader.Define(
                new ShaderDefinition(name, "render-z.glsl")
                {
                    Keywords = [_mergedPartsKeyword],
                    Passes = [new("Depth") { State = new RenderState { Cull = CullMode.Off } }],
                }
            );
        }
    }
}
