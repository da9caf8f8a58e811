/*
 * Declares the game-specific settings that code can read and change without depending on
 * GraphicsQualityProfile, which implements them. It covers a selection: that class also has
 * settings, such as cubemap sizes and shadow modes, that are absent here. The named actor
 * profiles, the array and the lookup method are three routes to the same stored entries.
 */
using Vehicle;

namespace Zorvik.Rendering;

/// <summary>The settings that this game adds to a quality profile.</summary>
public interface IQuorGraphicsQualityProfile
{
    int MaxTransparentGhost { get; set; }
    int MaxGhostCount { get; set; }
    int MaxAiOpponentCount { get; set; }
    int MaxCarEventOpponentCount { get; set; }
    int MaxVehiclesInPerformanceShop { get; set; }
    string TutorialShopProfileName { get; set; }
    bool SimulateVehicleMaxVelocity { get; set; }
    string MapLeagueUnlockingParticleName { get; set; }
    string MapLeagueUnlockedParticleName { get; set; }
    bool OpponentsInReflection { get; set; }
    int TrackBlockMaxCost { get; set; }
    int TrackFrontBlockVisibility { get; set; }
    int TrackBackBlockVisibility { get; set; }
    bool TrackWooshEnabled { get; set; }
    bool TrackTunnelBloom { get; set; }
    bool TrackWetRoad { get; set; }
    /// <summary>
    /// Null means that no profile is assigned for this kind of car. The same holds for the other
    /// actor profiles.
    /// </summary>
    ActorQualityProfile? ActorProfileRacePlayer { get; set; }
    ActorQualityProfile? ActorProfileRaceGhost { get; set; }
    ActorQualityProfile? ActorProfileRaceAI { get; set; }
    ActorQualityProfile? ActorProfilePerfShop { get; set; }
    ActorQualityProfile? ActorProfileCarDealer { get; set; }
    ActorQualityProfile? ActorProfileMap { get; set; }
    ActorQualityProfile? ActorProfileThumbnail { get; set; }
    ActorQualityProfile? ActorProfilePodium { get; set; }
    ActorQualityProfile? ActorProfileStudio { get; set; }
    ActorQualityProfile?[] ActorProfiles { get; set; }
    bool EnableSkidsFx { get; set; }
    bool VehicleHeatHaze { get; set; }
    int StickersTextureSize { get; set; }
    /// <summary>
    /// GraphicsQualityProfile satisfies this member with the property it inherits from
    /// IGraphicsQualityProfile.
    /// </summary>
    bool UseShadowProbes { get; set; }

    ActorQualityProfile? GetActorQualityProfile(ActorType actorType);
}
