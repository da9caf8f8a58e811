/*
 * Starts, moves and stops the sparks and dust of body contacts, with one effect per surface
 * material and at most one of them current. HandleDynamicsFxEvent receives the contact events,
 * compares the material's effect with the current one, and either updates that one or clears it
 * and plays another. Both ways end in TryUpdateCollisionParticleSystem, which turns the contact's
 * speeds into a playback speed and stops the effect if the contact is too weak.
 * CreateParticleSystems has to fill the dictionary first, since a material without an entry shows
 * nothing.
 */
using Vehicle;
using Zorvik.Common;
using Zorvik.Vehicle;

// Sparks and dust where the body touches something.
public sealed partial class VehicleFx
{
    private const float CollisionMinNormalVelocityInKmph = 15f;
    private const float CollisionMinTangentialVelocityInKmph = 15f;
    private const float CollisionMaxTangentialVelocityInKmph = 30f;
    private const float CollisionParticlesMinPlaybackSpeed = 0.7f;
    private const float CollisionParticlesMaxPlaybackSpeed = 1.3f;

    private readonly Dictionary<string, SurfaceFx> _collisionParticleSystemByMaterial = [];
    /// <summary>
    /// Effect of the contact in progress, or null. It refers to an entry of the dictionary, so code
    /// that destroys an entry must reset it.
    /// </summary>
    private SurfaceFx? _collisionParticleSystem;

    /// <summary>Returns the playback speed of the particles for a contact, or 0 if the contact is too weak.</summary>
    internal static float ComputeCollisionPlaybackSpeed(float tangentialVelocityInKmph, float normalVelocityInKmph, float maxVelocityInKmph)
    {
        bool isRubbing = tangentialVelocityInKmph >= CollisionMinTangentialVelocityInKmph;
        if (!isRubbing && normalVelocityInKmph < CollisionMinNormalVelocityInKmph)
            return 0f;
        // Rubbing takes precedence over the impact. Sliding at 22.5 km/h gives a share of 0.5 and
        // a speed of 1, whatever the normal velocity is. From 30 km/h on, the clamp holds the
        // speed at 1.3. The lowest result here is 0.7, so 0 is free to mean no effect.
        float strength = isRubbing
            ? ComputeShare(tangentialVelocityInKmph, CollisionMinTangentialVelocityInKmph, CollisionMaxTangentialVelocityInKmph)
            : ComputeShare(normalVelocityInKmph, CollisionMinNormalVelocityInKmph, maxVelocityInKmph);
        return Maths.Lerp(CollisionParticlesMinPlaybackSpeed, CollisionParticlesMaxPlaybackSpeed, Maths.Clamp01(strength));

        static float ComputeShare(float value, float least, float most) => (value - least) / (most - least);
    }

    public bool TryPlayCollisionParticleSystem(CollisionEventArgs collision)
    {
        if (!_collisionParticleSystemByMaterial.TryGetValue(collision.MaterialName, out SurfaceFx? effect))
            return false;
        _collisionParticleSystem = effect;
        return TryUpdateCollisionParticleSystem(collision);
    }

    public bool TryUpdateCollisionParticleSystem(CollisionEventArgs collision)
    {
        float speed = ComputeCollisionPlaybackSpeed(
            collision.TangentialVelocityInKmph,
            collision.NormalVelocityInKmph,
            _dynamics!.MaxVelocityInKmph
        );
        if (speed == 0f)
        {
            TryStopCollisionParticleSystem(clear: false);
            return false;
        }
        if (_collisionParticleSystem is null)
            return false;
        Transform place = _collisionParticleSystem.Particles.Transform;
        if (!collision.IsCollidingGround || _dynamics.IsFarFromGround)
        {
            place.LocalPosition = collision.LocalPosition;
            // A zero tangent gives no direction to look in, so the previous rotation stays.
            if (collision.LocalTangent != Vector3.Zero)
                place.LocalRotation = Quaternion.LookRotation(-collision.LocalTangent, collision.LocalNormal);
            _collisionParticleSystem.Particles.SimulationSpeed = speed;
        }
        else
        {
            // Near the ground the effect stays centred on the body and takes just the height of
            // the contact. Its rotation and simulation speed keep their earlier values.
            place.LocalPosition = new Vector3(0f, collision.LocalPosition.Y, 0f);
        }
        _collisionParticleSystem.Play(share: 1f);
        return true;
    }

    public bool TryStopCollisionParticleSystem(bool clear)
    {
        if (_collisionParticleSystem is null)
            return false;
        _collisionParticleSystem.Stop(clear);
        // A pause may have deactivated these particles. The end of the pause only activates the current particles.
        _collisionParticleSystem.Particles.SceneObject.SetActive(true);
        _collisionParticleSystem = null;
        return true;
    }

    private void CreateParticleSystems(IReadOnlyCollection<string> materials)
    {
        if (_noCollisionFx)
            return;
        var templates = new Dictionary<string, ParticleSystem>();
        RaceFxManager.FillMaterialCollisionFxMap(templates);
        // ToArray fixes the list of names before the loop starts to remove entries from the same
        // dictionary.
        foreach (string gone in _collisionParticleSystemByMaterial.Keys.Where(material => !materials.Contains(material)).ToArray())
        {
            if (ReferenceEquals(_collisionParticleSystem, _collisionParticleSystemByMaterial[gone]))
                _collisionParticleSystem = null;
            Destroy(_collisionParticleSystemByMaterial[gone].Particles.SceneObject);
            _collisionParticleSystemByMaterial.Remove(gone);
        }
        SurfaceFx.AddMissing(_collisionParticleSystemByMaterial, templates, materials, Transform);
    }

    private void HandleDynamicsFxEvent(object? sender, BaseEventArgs effect)
    {
        if (effect is not CollisionEventArgs collision || IsRewinding)
            return;
        if (collision.CollisionType == CollisionType.Exit)
        {
            TryStopCollisionParticleSystem(clear: false);
            return;
        }
        // A contact without material data leaves the particles as they are, but it can still break
        // a part below.
        if (collision.MaterialData is not null)
        {
            SurfaceFx? surfaceFx = _collisionParticleSystemByMaterial.GetValueOrDefault(collision.MaterialName);
            // The null check matters: for a material without an effect both references may be
            // null, and they would count as equal.
            if (_collisionParticleSystem is not null && ReferenceEquals(surfaceFx, _collisionParticleSystem))
                TryUpdateCollisionParticleSystem(collision);
            else
            {
                TryStopCollisionParticleSystem(clear: true);
                TryPlayCollisionParticleSystem(collision);
            }
        }
        if (!TryBreakDamageablePart(collision))
            return;
        TryPlayBrokenPartParticleSystem(collision);
        _dynamics!.IsBrakingControlForced = true;
    }
}
