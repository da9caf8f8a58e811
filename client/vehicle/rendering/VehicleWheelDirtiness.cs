/*
 * Gives the tyres of one car the look of the ground they drive on. The wheel materials are
 * collected in the constructor and again whenever the actor raises UpdateGraphics. Update finds
 * the ground under most wheels, hands its textures to the transition as the target and applies the
 * result to each material. _wheelMaterials and _baseTexture run in parallel: entry i of one
 * belongs to entry i of the other.
 */
using Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.Racing.Rendering;

/// <summary>Gradually changes the textures of a car's tyres to match the ground.</summary>
public sealed class VehicleWheelDirtiness
{
    /// <summary>
    /// Looked for in the material's name, with case, and not in the name of its shader.
    /// </summary>
    private const string WheelShaderTag = "_ow";

    private readonly Actor _actor;
    private readonly Wheel[] _wheels;
    private readonly List<Material> _wheelMaterials = [];

    /// <summary>Textures of clean wheels.</summary>
    private readonly List<MaterialTexturePair> _baseTexture = [];
    private readonly VehicleWheelDirtinessTransition _transition;

    /// <param name="transitionDistance">In metres.</param>
    public VehicleWheelDirtiness(Actor actor, Wheel[] wheels, float transitionDistance)
    {
        _actor = actor;
        _wheels = wheels;
        _transition = new VehicleWheelDirtinessTransition(actor.Dynamics, transitionDistance);
        actor.UpdateGraphics += UpdateGraphics;
        UpdateGraphics();
    }

    /// <summary>Updates the textures of the tyres. Called once per frame.</summary>
    public void Update()
    {
        // The order matters: SetTarget may restart the distance, Advance adds to it and computes
        // the new fraction, and Apply shows that fraction.
        _transition.SetTarget(RaceFxManager.GetWheelTextureByMaterialType(GetMainGroundType()));
        _transition.Advance(Clock.FrameTime);
        Apply();
    }

    /// <summary>Restores the clean textures.</summary>
    public void SetDefault()
    {
        // After the reset both texture pairs are null, so Apply falls back to the clean textures.
        _transition.Reset();
        Apply();
    }

    public void Destroy()
    {
        // The event would otherwise keep this object alive. The materials keep the textures they
        // show now, because the reset transition isn't applied to them.
        _actor.UpdateGraphics -= UpdateGraphics;
        _transition.Reset();
        _wheelMaterials.Clear();
        _baseTexture.Clear();
    }

    /// <summary>Creates materials for this car only, so that other cars stay clean.</summary>
    private void UpdateGraphics()
    {
        // Known materials may have dirty textures now, so keep their clean ones.
        Material[] previousMaterials = [.. _wheelMaterials];
        MaterialTexturePair[] clean = [.. _baseTexture];
        _wheelMaterials.Clear();
        _baseTexture.Clear();
        foreach (Renderer renderer in _actor.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            // Looks at the shared materials first, so that only renderers with a wheel material
            // get instances of their own.
            if (!Array.Exists(renderer.SharedMaterials, IsWheel))
                continue;
            foreach (Material? material in GraphicsHelper.GetInstantiatedMaterials(renderer)!)
            {
                // A material may sit on several renderers but is listed once.
                if (!IsWheel(material) || _wheelMaterials.Contains(material!))
                    continue;
                _wheelMaterials.Add(material);
                // Both copies have the same order, so the index of a known material also finds its
                // clean pair. A new material gives -1, and its current textures count as clean.
                int index = Array.IndexOf(previousMaterials, material);
                _baseTexture.Add(
                    index >= 0
                        ? clean[index]
                        : new MaterialTexturePair
                        {
                            Texture = material.GetTexture(VehicleWheelDirtinessTransition.Uniforms.MainTexture),
                            BumpMap = material.GetTexture(VehicleWheelDirtinessTransition.Uniforms.BumpMap),
                        }
                );
            }
        }

        static bool IsWheel(Material? material) => material != null && material.Name.Contains(WheelShaderTag, StringComparison.Ordinal);
    }

    private void Apply()
    {
        for (int i = 0; i < _wheelMaterials.Count; i++)
            _transition.Apply(_wheelMaterials[i], _baseTexture[i]);
    }

    /// <summary>Returns the ground under most of the wheels, or null in the air.</summary>
    private string? GetMainGroundType()
    {
        string? main = null;
        int most = 0;
        // Counts for each wheel how many wheels share its ground. For asphalt, grass, grass and
        // air, asphalt leads with 1 until grass replaces it with 2. Only a higher count replaces
        // the leader, so in a tie the ground of the earlier wheel wins.
        foreach (Wheel wheel in _wheels)
        {
            if (GetGroundType(wheel) is not { } ground)
                continue;
            int count = 0;
            foreach (Wheel other in _wheels)
                if (GetGroundType(other) == ground)
                    count++;
            if (count > most)
            {
                main = ground;
                most = count;
            }
        }
        return main;
    }

    /// <summary>
    /// A wheel on ground without material data also gives null and has no vote.
    /// </summary>
    private static string? GetGroundType(Wheel wheel) => wheel.IsOnGround ? wheel.GroundMaterialData?.MaterialName : null;
}
