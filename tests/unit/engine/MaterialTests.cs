namespace Zorvik.Tests.Engine;

public class MaterialTests : EngineTest
{
    private static readonly Shader _road = Shader.Define(
        new ShaderDefinition("Tests/Road", "surface.glsl")
        {
            Properties =
            [
                ShaderProperty.Float("_Friction", 0.8f),
                ShaderProperty.Float("_SrcBlend", 1f),
                ShaderProperty.Float("_DstBlend"),
                ShaderProperty.Texture("_MainTex"),
            ],
            Keywords =
            [
                ShaderKeyword.Variant("_MODE_WET", "mode"),
                ShaderKeyword.Variant("_MODE_DRY", "mode"),
                ShaderKeyword.Branch("_HDR_ON"),
            ],
            Passes =
            [
                new("Main")
                {
                    State = new RenderState { SourceBlend = "_SrcBlend", DestinationBlend = "_DstBlend" },
                },
                new("SHADOWCASTER"),
            ],
        }
    );

    /// <summary>
    /// Materials also store values for the game's rules, such as the friction of a road. These values must survive a change of the shader.
    /// </summary>
    [Fact]
    public void MaterialValuesSurviveAChangeOfShader()
    {
        var material = new Material(_road);
        Assert.Equal(0.8f, material.GetFloat("_Friction"));
        material.SetFloat("_Friction", 0.3f);
        material.EnableKeyword("_CARBON");
        material.Shader = BuiltInShaders.Unlit;
        Assert.False(material.HasProperty("_Friction"));
        material.Shader = _road;
        Assert.Equal(0.3f, material.GetFloat("_Friction"));
        Assert.True(material.HasProperty("_Friction") && material.IsKeywordEnabled("_CARBON"));
        Assert.Equal((1, -1), (material.FindPass("ShadowCaster"), material.FindPass("Haze")));
    }

    /// <summary>Rain enables WET for the whole world, and dry tunnels stay dry.</summary>
    [Fact]
    public void MaterialKeywordOverridesTheGlobalKeywordOfItsGroup()
    {
        var open = new Material(_road);
        var tunnel = new Material(_road);
        tunnel.EnableKeyword("_MODE_DRY");
        Shader.GlobalKeywords["_MODE_WET"] = true;
        Shader.GlobalKeywords["_HDR_ON"] = true;
        Assert.Equal((0b101ul, 0b110ul), (open.KeywordsFor(_road), tunnel.KeywordsFor(_road)));
        Shader.GlobalKeywords["_MODE_WET"] = false;
        Assert.Equal((0b100ul, 0b110ul), (open.KeywordsFor(_road), tunnel.KeywordsFor(_road)));
    }

    [Fact]
    public void RenderStateIsReadFromMaterialValues()
    {
        var material = new Material(_road);
        Assert.Equal(1, material.StateOf(_road, 0).SourceBlend);
        Assert.Equal(0, material.StateOf(_road, 0).DestinationBlend);
        material.SetInt("_SrcBlend", 5);
        material.SetInt("_DstBlend", 10);
        Assert.Equal(5, material.StateOf(_road, 0).SourceBlend);
        Assert.Equal(10, material.StateOf(_road, 0).DestinationBlend);
    }

    [Fact]
    public void CopiedMaterialKeepsItsNameAndHasItsOwnValues()
    {
        var source = new Material(_road) { Name = "Car_osp_Body", Queue = 2024 };
        source.SetMatrices("_matrices", [Matrix4x4.Identity, Matrix4x4.Scale(Vector3.One * 2f)]);
        var copy = new Material(source);
        source.SetMatrices("_matrices", [Matrix4x4.Zero, Matrix4x4.Zero]);
        Assert.Equal(("Car_osp_Body", 2024), (copy.Name, copy.Queue));
        Assert.Equal(2f, copy.GetMatrices("_matrices")[1].M00);
        copy.Queue = -1;
        Assert.Equal(RenderQueue.Geometry, copy.Queue);
    }

    [Fact]
    public void RendererCopiesItsPropertyBlock()
    {
        var renderer = new SceneObject("Car", typeof(MeshFilter), typeof(MeshRenderer)).GetComponent<MeshRenderer>()!;
        var block = new PropertyBlock();
        block.SetFloat("_fade", 0.5f);
        renderer.SetPropertyBlock(block);
        block.Clear();
        block.SetFloat("_shadow", 1f);
        renderer.GetPropertyBlock(block);
        Assert.Equal((0.5f, false), (block.GetFloat("_fade"), block.HasOwn("_shadow")));
    }

    [Fact]
    public void ClonedRenderersMaterialsAndMeshesAreComplete()
    {
        var car = new SceneObject("Car", typeof(MeshFilter), typeof(MeshRenderer), typeof(LodGroup));
        var paint = new Material(_road)
        {
            Name = "paint",
            Queue = 2024,
            MainTexture = Texture.Black,
        };
        paint.SetMatrix("_place", Matrix4x4.Scale(Vector3.One));
        paint.EnableKeyword("_MODE_DRY");
        var renderer = car.GetComponent<MeshRenderer>()!;
        renderer.SharedMaterial = paint;
        car.GetComponent<MeshFilter>()!.SharedMesh = Shapes.Box();
        car.GetComponent<LodGroup>()!.SetLods(new Lod(0.1f, renderer));

        SceneObject copy = EngineObject.Clone(car);
        var copied = copy.GetComponent<MeshRenderer>()!;
        Assert.Same(paint, copied.SharedMaterial);
        Assert.Same(copied, copy.GetComponent<LodGroup>()!.GetLods()[0].Renderers[0]);
        Assert.Same(copy.GetComponent<LodGroup>(), copied.LodGroup);

        Material other = EngineObject.Clone(paint);
        Assert.Equal(_road, other.Shader);
        Assert.Equal(2024, other.Queue);
        Assert.Equal(Texture.Black, other.MainTexture);
        Assert.Equal(Matrix4x4.Scale(Vector3.One), other.GetMatrix("_place"));
        Assert.True(other.IsKeywordEnabled("_MODE_DRY"));

        Mesh mesh = Shapes.Cylinder();
        mesh.BoneWeights = [.. Enumerable.Range(0, mesh.VertexCount).Select(static i => new BoneWeight { Bone1 = i % 2, Weight1 = 1f })];
        mesh.BindPoses = [Matrix4x4.Identity, Matrix4x4.Scale(new Vector3(2f, 3f, 4f))];
        using var file = new MemoryStream();
        ((IPayload)mesh).WritePayload(file);
        var read = new Mesh();
        ((IPayload)read).ReadPayload(file.ToArray());
        Assert.Equal(mesh.Vertices, read.Vertices);
        Assert.Equal(mesh.Uv, read.Uv);
        Assert.Equal(mesh.Triangles, read.Triangles);
        Assert.Equal(mesh.Bounds, read.Bounds);
        Assert.Equal(mesh.BoneWeights, read.BoneWeights);
        Assert.Equal(mesh.BindPoses, read.BindPoses);
        Assert.Throws<FormatException>(() => ((IPayload)read).ReadPayload(file.ToArray()[..200]));
    }
}
