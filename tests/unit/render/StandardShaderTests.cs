/*
 * Checks the helper that stores a material's option, blend mode, alpha status and detail mask in
 * keywords, properties, queue and colours. Most tests write a value with a setter and read it back
 * with the matching getter, so both sides must be changed together.
 */
using Zorvik.Graphics;
using static Zorvik.Graphics.StandardShaderHelper;

namespace Zorvik.Tests.Render;

public class StandardShaderTests : EngineTest
{
    private readonly Material _material = new(BuiltInShaders.Surface);

    [Fact]
    public void SettingAMaterialOptionDisablesThePreviousOne()
    {
        _material.EnableKeyword(DetailKeyword);
        _material.EnableKeyword(CustomLightmapKeyword);
        // If both keywords are set, the lightmap takes precedence over the detail.
        Assert.Equal(StandardOption.Lightmap, GetOption(_material));
        SetOption(_material, StandardOption.Detail);
        Assert.Equal(StandardOption.Detail, GetOption(_material));
        Assert.False(_material.IsKeywordEnabled(CustomLightmapKeyword));
        SetOption(_material, StandardOption.None);
        Assert.Equal(StandardOption.None, GetOption(_material));
    }

    [Fact]
    public void AlphaStatusSetsTheRenderQueueOfTransparentMaterials()
    {
        SetBlendMode(_material, BlendMode.Transparent);
        Assert.Equal("Transparent", _material.GetTag("RenderType"));
        Assert.Equal(5, _material.GetInt("_SrcBlend"));
        Assert.Equal(10, _material.GetInt("_DstBlend"));
        Assert.Equal(14f, _material.GetFloat("_ColorMask"));
        Assert.Equal(0f, _material.GetFloat("_Cull"));
        Assert.Equal(BlendMode.Transparent, GetBlendMode(_material));
        (AlphaStatus Status, int Queue)[] cases =
        [
            (AlphaStatus.ShadowReceiver, 1998),
            (AlphaStatus.BehindVegetation, 2002),
            (AlphaStatus.Default, 3000),
        ];
        // The status is recognised again after each change of the queue. The default comes last
        // and leaves the queue at 3000.
        foreach ((AlphaStatus status, int queue) in cases)
        {
            SetAlphaStatus(_material, status, BlendMode.Transparent);
            Assert.Equal((queue, status), (_material.Queue, GetAlphaStatus(_material)));
        }
        SetBlendMode(_material, BlendMode.Opaque);
        SetAlphaStatus(_material, AlphaStatus.ShadowReceiver, BlendMode.Opaque);
        Assert.Equal(BlendMode.Opaque, GetBlendMode(_material));
        // For an opaque material the status is ignored: the queue is still 3000, not the 1998 of a
        // shadow receiver.
        Assert.Equal(3000, _material.Queue);
        Assert.Equal("", _material.GetTag("RenderType"));
    }

    [Fact]
    public void DetailMaskColourSelectsTheUvSet()
    {
        // Each set must survive the way to a colour and back.
        foreach (UVSet set in Enum.GetValues<UVSet>())
            Assert.Equal(set, GetDetailMask(GetColorForMask(set)));
        Assert.Equal(UVSet.UV1, GetDetailMask(Color.White));
        // Colours other than the exact masks need a result too: full white counts as UV1, medium
        // grey as UV0.
        Assert.Equal(UVSet.UV0, GetDetailMask(new Color(0.5f, 0.5f, 0.5f, 0.5f)));
    }
}
