/*
 * Checks which materials a paint reaches and how paint settings are reset when their mode or
 * target changes. The tests paint materials of a small shader whose colours start as white, so a
 * white value means "not painted". Depending on the test, settings go to a whole renderer, which
 * selects by material name, or directly to one material.
 */
using Vehicle;

namespace Zorvik.Tests.Vehicle;

public sealed class PaintTests : GameTest
{
    private static readonly Shader _bodywork = Shader.Define(
        new ShaderDefinition("Tests/Bodywork", "surface.glsl")
        {
            Properties =
            [
                ShaderProperty.Color("_rampColorA", Color.White),
                ShaderProperty.Color("_defaultColor", Color.White),
                ShaderProperty.Float("_reflectivity"),
                ShaderProperty.Texture("_CarbonTex"),
            ],
        }
    );

    private readonly Renderer _renderer = new SceneObject("car").AddComponent<MeshRenderer>();

    /// <summary>If one material of a renderer can be painted, all of its materials are painted. Shared materials stay unchanged.</summary>
    [Theory]
    [InlineData(PaintTarget.BodyPrimary, true)]
    [InlineData(PaintTarget.BodySecondary, true)]
    [InlineData(PaintTarget.WheelPrimary, false)]
    [InlineData(PaintTarget.WheelSecondary, false)]
    public void PaintAppliesOnlyToMaterialsOfItsTarget(PaintTarget target, bool isPainted)
    {
        // Only the second name marks a material of the car body. "Trim" is painted along with it
        // because both belong to the same renderer.
        Material[] shared = [new(_bodywork) { Name = "Trim" }, new(_bodywork) { Name = "My Car_osp_Body" }];
        _renderer.SharedMaterials = shared;
        IPaintSettings settings = new PaintDescription(1, target).PaintSettings;
        settings.TryApplySettings(_renderer);
        // Primary paints write a red default to the ramp colour, and secondary paints a green one
        // to the default colour.
        string property = settings is PaintPrimarySettings ? "_rampColorA" : "_defaultColor";
        Color paint = settings is PaintPrimarySettings ? new Color(1f, 0f, 0f) : new Color(0f, 1f, 0f);
        Assert.All(_renderer.Materials, material => Assert.Equal(isPainted ? paint : Color.White, material!.GetColor(property)));
        // The renderer paints its own copies, so other objects that use the shared materials keep
        // their look.
        Assert.All(shared, material => Assert.Equal(Color.White, material.GetColor(property)));
        Assert.Equal(isPainted && settings is PaintPrimarySettings, _renderer.Materials[0]!.IsKeywordEnabled("_MODE_BRIGHT"));
    }

    [Fact]
    public void MissingMaterialLeavesRendererUnpainted()
    {
        // The null entry stops the painting of the whole renderer with an error, even though the
        // material after it has a body name.
        _renderer.SharedMaterials = [new Material(_bodywork) { Name = "Trim" }, null, new Material(_bodywork) { Name = "Car_os_Body" }];
        new PaintBodySecondarySettings().TryApplySettings(_renderer);
        Assert.Equal(Color.White, _renderer.SharedMaterials[2]!.GetColor("_defaultColor"));
        ExpectError("A shared material is here but null.");
    }

    [Fact]
    public void NewPaintModeResetsItsSettingsAndSwitchesShaderKeyword()
    {
        var settings = new PaintRimPrimarySettings { Mode = PaintMode.Matte };
        ((PaintSettingsModeMatte)settings.PaintSettingsMode!).Reflectivity = 0.3f;
        // Assigning the current mode again must keep the settings, so the reflectivity is still
        // 0.3 afterwards.
        settings.Mode = PaintMode.Matte;
        var wheel = new Material(_bodywork);
        settings.ApplySettings(wheel);
        Assert.Equal(0.3f, wheel.GetFloat("_reflectivity"));

        settings.Mode = PaintMode.Carbon;
        ((PaintSettingsModeCarbon)settings.PaintSettingsMode!)._textureTiling = new Vector4(2f, 2f, 0.5f, 0f);
        settings.ApplySettings(wheel);
        // The carbon texture cannot be loaded here, but tiling and keyword are set nevertheless.
        ExpectError("Failed to load asset bundle");
        Assert.Equal(new Vector4(2f, 2f, 0.5f, 0f), wheel.GetVector("_CarbonTex_ST"));
        // The same material was matte before, so this also shows that the keyword of the previous
        // mode is switched off.
        Assert.Equal([false, false, true], IPaintSettingsMode.ModeKeyWords.Values.Select(wheel.IsKeywordEnabled));

        settings.Mode = PaintMode.Matte;
        // Coming back to a mode creates new settings: the reflectivity is 1 again, not 0.3.
        Assert.Equal(1f, ((PaintSettingsModeMatte)settings.PaintSettingsMode).Reflectivity);
    }

    [Fact]
    public void PaintSettingsAreResetWhenTheirTargetChanges()
    {
        var paint = new PaintDescription(3, PaintTarget.BodyPrimary) { Level = 3 };
        paint.PaintSettings.Name = "Sunset";
        // Assigning the same target keeps the settings and thus the name. Only a different target
        // replaces them, which brings back the default name.
        paint.Target = PaintTarget.BodyPrimary;
        Assert.Equal("BodyPrimary Lv 03 : Sunset", paint.GetName());
        paint.Target = PaintTarget.WheelPrimary;
        Assert.Equal("WheelPrimary Lv 03 : Unamed", paint.GetName());
    }
}
