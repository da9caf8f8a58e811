/*
 * Checks how the static lookups of RaceFxManager choose among several managers that exist at once.
 * Make builds each manager with a specialization level and its own list of materials; the static
 * methods are then asked without naming a manager. Destroying a manager changes the next answer,
 * so the order of the steps matters.
 */
namespace Zorvik.Tests.Presentation;

/// <summary>A circuit's own effects replace the effects that all races share.</summary>
public sealed class RaceFxManagerTests : GameTest
{
    private readonly ParticleSystem _dust = Effect("Dust");
    private readonly ParticleSystem _snow = Effect("Snow");
    private readonly ParticleSystem _smoke = Effect("Smoke");

    [Fact]
    public void EachGroundMaterialUsesItsMostSpecializedEffect()
    {
        // Grass is in all three managers, Gravel only in the shared one. The two managers of level
        // 3 tie and the one made first wins, so `circuit` has to be made before `later`.
        RaceFxManager shared = Make(0, ("Grass", _dust, _smoke), ("Gravel", _dust, null));
        RaceFxManager circuit = Make(3, ("Grass", _snow, null));
        RaceFxManager later = Make(3, ("Grass", _smoke, null));
        Assert.Same(circuit, RaceFxManager.GetMostSpecialized());

        var ground = new Dictionary<string, ParticleSystem>();
        RaceFxManager.FillMaterialGroundFxMap(ground);
        Assert.Equal(new() { ["Grass"] = _snow, ["Gravel"] = _dust }, ground);
        // The circuits list Grass without a drift effect, so the answer comes from level 0. A
        // material that no manager lists gives null.
        Assert.Same(_smoke, RaceFxManager.GetDriftParticleSystemByMaterialType("Grass"));
        Assert.Null(RaceFxManager.GetDriftParticleSystemByMaterialType("Ice"));

        shared.WheelDirtyTexture = true;
        // Unlike a ground effect, the circuit's false does not hide the shared manager's true.
        circuit.WheelDirtyTexture = false;
        Assert.True(RaceFxManager.GetWheelDirtyTextureEnable());

        // Managers that were destroyed with their level are no longer used.
        EngineObject.DestroyNow(circuit.SceneObject);
        Assert.Same(later, RaceFxManager.GetMostSpecialized());
        EngineObject.DestroyNow(later.SceneObject);
        EngineObject.DestroyNow(shared.SceneObject);
        Assert.Null(RaceFxManager.GetMostSpecialized());
        Assert.Null(RaceFxManager.GetRacingLineDrawOptions());
        Assert.False(RaceFxManager.GetWheelDirtyTextureEnable());
    }

    [Fact]
    public void MaterialListedTwiceKeepsItsFirstEffect()
    {
        Make(0, ("Grass", _dust, null), ("Grass", _snow, null));
        Assert.Same(_dust, RaceFxManager.GetGroundParticleSystemByMaterialType("Grass"));
    }

    private static RaceFxManager Make(int level, params (string Material, ParticleSystem? Ground, ParticleSystem? Drift)[] effects)
    {
        var holder = new SceneObject($"Level {level}");
        // The holder stays inactive until the level and the materials are filled in, so the
        // manager never becomes active with half of its data.
        holder.SetActive(false);
        var manager = holder.AddComponent<RaceFxManager>();
        manager.SpecializationLevel = level;
        foreach ((string material, ParticleSystem? ground, ParticleSystem? drift) in effects)
        {
            MaterialFxDescriptor descriptor = DataAsset.Create<MaterialFxDescriptor>();
            descriptor.FxGroundParticles = ground;
            descriptor.FxGroundDriftParticles = drift;
            manager.Materials.Add(new MaterialFxPair { Material = material, MaterialFxDescriptor = descriptor });
        }
        holder.SetActive(true);
        return manager;
    }

    private static ParticleSystem Effect(string name) => new SceneObject(name).AddComponent<ParticleSystem>();
}
