using Zorvik.Common.Player;

namespace QuorProfile;

/// <summary>How far the player has come in one car event.</summary>
public class QuorCarEventProfile : IJobsOwnerProfile
{
    /// <summary>Lent by the event.</summary>
    public List<QuorVehicleProfile> Vehicles { get; } = [];

    /// <summary>Counted through the whole event.</summary>
    public int CurrentRaceIndex { get; set; }
}
