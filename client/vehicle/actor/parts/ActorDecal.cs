/*
 * Ties the decal description of one target to the id stored in the car's profile, where
 * int.MaxValue means that no decal is chosen. The constructor looks up the stored id, falls back
 * to a default of the model, and passes the result to SetDescription, which writes its id back to
 * the profile.
 */
using QuorProfile;
using Zorvik.Common;

namespace Vehicle;

/// <summary>The decal on one part of a car: the body or the steering wheel.</summary>
public sealed class ActorDecal : IDeletable
{
    /// <summary>
    /// Null after Delete. ProfileDecalUID then reads as int.MaxValue, and setting it has no effect.
    /// </summary>
    private QuorVehicleProfile? _vehicleProfile;

    public ActorDecal(ModelDescription modelDescription, QuorVehicleProfile vehicleProfile, DecalTarget decalTarget)
    {
        _vehicleProfile = vehicleProfile;
        DecalTarget = decalTarget;
        bool hasChoice = ProfileDecalUID != int.MaxValue;
        DecalDescription? chosen = hasChoice ? modelDescription.FindDecalDescription(decalTarget, ProfileDecalUID) : null;
        if (hasChoice && chosen is null)
        {
            Logger.LogError(
                nameof(ActorDecal),
                $"The decal {ProfileDecalUID} was not found in the catalog ! "
                    + $"Saved type : {decalTarget}. Loaded vehicle model : {modelDescription.Name}"
            );
            Logger.Log(nameof(ActorDecal), "Defaulting that decal to first one of it's type.");
        }
        // If the model has no default either, Description stays null and the profile keeps the id
        // it had.
        if ((chosen ?? modelDescription.GetRandomDefaultDecal(decalTarget)) is { } decal)
            SetDescription(decal);
    }

    public DecalTarget DecalTarget { get; }
    public DecalDescription? Description { get; private set; }
    public int ProfileDecalUID
    {
        get => _vehicleProfile?.GetDecalUniqueID(DecalTarget) ?? int.MaxValue;
        set => _vehicleProfile?.SetDecalUniqueID(DecalTarget, value);
    }

    public void SetDescription(DecalDescription? description)
    {
        if (description is not null && description.Target != DecalTarget)
        {
            Logger.LogError(nameof(ActorDecal), "The decal description you want to set must have the same target than the ActorDecal !");
            return;
        }
        Description = description;
        // Null clears the decal and stores int.MaxValue, which the constructor reads as no choice.
        ProfileDecalUID = description?.UniqueID ?? int.MaxValue;
    }

    public void Delete()
    {
        _vehicleProfile = null;
        Description = null;
    }
}
