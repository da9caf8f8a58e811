/*
 * Ties the paint description of one target to the id stored in the car's profile. The constructor
 * resolves the stored id, or takes a default of the model if the id is int.MaxValue or unknown,
 * and SetDescription stores the id of the paint it accepts.
 */
using QuorProfile;
using Zorvik.Common;

namespace Vehicle;

/// <summary>The paint of one part of a car, for example the body.</summary>
public sealed class ActorPaint : IDeletable
{
    private QuorVehicleProfile? _vehicleProfile;

    public ActorPaint(ModelDescription modelDescription, QuorVehicleProfile vehicleProfile, PaintTarget paintTarget)
    {
        _vehicleProfile = vehicleProfile;
        PaintTarget = paintTarget;
        // Reads the profile through PaintTarget, so both assignments above must come first.
        bool hasChoice = ProfilePaintUID != int.MaxValue;
        PaintDescription? chosen = hasChoice ? modelDescription.FindPaintDescription(paintTarget, ProfilePaintUID) : null;
        if (hasChoice && chosen is null)
        {
            Logger.LogError(
                nameof(ActorPaint),
                $"The paint {ProfilePaintUID} was not found in the catalog ! "
                    + $"Saved type : {paintTarget}. Loaded vehicle model : {modelDescription.Name}"
            );
            Logger.Log(nameof(ActorPaint), "Defaulting that paint to first one of it's type.");
        }
        if ((chosen ?? modelDescription.GetRandomDefaultPaint(paintTarget)) is { } paint)
            SetDescription(paint);
    }

    public PaintTarget PaintTarget { get; }
    public PaintDescription? Description { get; private set; }
    public int ProfilePaintUID
    {
        get => _vehicleProfile?.GetPaintUniqueID(PaintTarget) ?? int.MaxValue;
        set => _vehicleProfile?.SetPaintUniqueID(PaintTarget, value);
    }

    /// <summary>Sets the paint and stores it in the car's profile. Null isn't stored.</summary>
    public void SetDescription(PaintDescription? description)
    {
        // A paint for another target is refused before anything changes, so Description and the
        // profile keep their values.
        if (description is not null && description.Target != PaintTarget)
        {
            Logger.LogError(nameof(ActorPaint), "The paint description you want to set must have the same target than the ActorPaint !");
            return;
        }
        Description = description;
        // With paint 12 set, passing null empties Description but leaves 12 in the profile, so an
        // ActorPaint created later from that profile looks up 12 again.
        if (description is not null)
            ProfilePaintUID = description.UniqueID;
    }

    public void Delete()
    {
        _vehicleProfile = null;
        Description = null;
    }
}
