/*
 * Exposes the game's own quality settings as properties over authored fields. A setter stores the
 * value as given and does nothing more, so callers keep it in range, and the change takes effect
 * when a consumer next reads the property. The ActorProfile properties at the end work
 * differently: they are named views of single slots in the ActorProfiles array, indexed by
 * ActorType. Writing one of them changes the array, and replacing the array changes what they
 * return.
 */
using Vehicle;
using Zorvik.TrackCommon;

namespace Zorvik.Rendering;

public sealed partial class GraphicsQualityProfile
{
    public int MaxTransparentGhost
    {
        get => _maxTransparentGhost;
        set => _maxTransparentGhost = value;
    }

    /// <summary>The maximum number of AI opponents in a derby. Despite its name, `MaxAiOpponentCount` has no effect.</summary>
    public int MaxGhostCount
    {
        get => _maxGhostCount;
        set => _maxGhostCount = value;
    }

    public int MaxAiOpponentCount
    {
        get => _maxAiOpponentCount;
        set => _maxAiOpponentCount = value;
    }

    public int MaxCarEventOpponentCount
    {
        get => _maxCarEventOpponentCount;
        set => _maxCarEventOpponentCount = value;
    }

    public int MaxVehiclesInPerformanceShop
    {
        get => _maxVehiclesInPerformanceShop;
        set => _maxVehiclesInPerformanceShop = value;
    }

    /// <summary>
    /// Holds a name and not a reference, so renaming the profile it refers to requires a change
    /// here as well.
    /// </summary>
    public string TutorialShopProfileName
    {
        get => _tutorialShopProfileName;
        set => _tutorialShopProfileName = value;
    }

    public bool SimulateVehicleMaxVelocity
    {
        get => _simulateVehicleMaxVelocity;
        set => _simulateVehicleMaxVelocity = value;
    }

    public string MapLeagueUnlockingParticleName
    {
        get => _mapLeagueUnlockingParticleName;
        set => _mapLeagueUnlockingParticleName = value;
    }

    public string MapLeagueUnlockedParticleName
    {
        get => _mapLeagueUnlockedParticleName;
        set => _mapLeagueUnlockedParticleName = value;
    }

    /// <summary>
    /// Starts as Dynamic. The enum has no member for 0, so assign a named value and not default.
    /// </summary>
    public ReflectionManagerUpdateMode ReflectionManagerMode
    {
        get => _reflectionManagerMode;
        set => _reflectionManagerMode = value;
    }

    /// <summary>The size of cubemap reflections. All texture sizes of the profile are in texels.</summary>
    public int CubeMapResolution
    {
        get => _cubeMapResolution;
        set => _cubeMapResolution = value;
    }

    /// <summary>
    /// Starts at 128 texels, half the default edge of CubeMapResolution. The two are stored
    /// independently, so changing one doesn't scale the other.
    /// </summary>
    public int PerfShopCubeMapLowResolution
    {
        get => _perfShopCubeMapLowResolution;
        set => _perfShopCubeMapLowResolution = value;
    }

    /// <summary>
    /// The backing field is spelled with a capital D, unlike its neighbours. Keep that in mind when
    /// searching for it or accessing it by name.
    /// </summary>
    public int DualParaboloidMapResolution
    {
        get => _DualParaboloidMapResolution;
        set => _DualParaboloidMapResolution = value;
    }

    public int PlanarReflectionResolution
    {
        get => _planarReflectionResolution;
        set => _planarReflectionResolution = value;
    }

    /// <summary>
    /// Starts as false, so opponents are left out of reflections unless a profile opts in.
    /// </summary>
    public bool OpponentsInReflection
    {
        get => _opponentsInReflection;
        set => _opponentsInReflection = value;
    }

    public int ReflectionBlockCount
    {
        get => _reflectionBlockCount;
        set => _reflectionBlockCount = value;
    }

    /// <summary>The maximum distance in metres at which billboards are sorted.</summary>
    public float BillboardSortThreshold
    {
        get => _billboardSortThreshold;
        set => _billboardSortThreshold = value;
    }

    /// <summary>
    /// Measured in metres, like BillboardSortThreshold. With the defaults, 200 and 0.2, the
    /// threshold is 1000 times this value.
    /// </summary>
    public float BillboardSortResolutionInMeter
    {
        get => _billboardSortResolutionInMeter;
        set => _billboardSortResolutionInMeter = value;
    }

    public bool BillboardVisibilityCullingInDirectMode
    {
        get => _billboardVisibilityCullingInDirectMode;
        set => _billboardVisibilityCullingInDirectMode = value;
    }

    public int TrackBlockMaxCost
    {
        get => _trackBlockMaxCost;
        set => _trackBlockMaxCost = value;
    }

    /// <summary>The number of track blocks that stay visible ahead.</summary>
    public int TrackFrontBlockVisibility
    {
        get => _trackFrontBlockVisibility;
        set => _trackFrontBlockVisibility = value;
    }

    /// <summary>
    /// The counterpart of TrackFrontBlockVisibility for blocks behind. The defaults keep 2 blocks
    /// behind and 5 ahead.
    /// </summary>
    public int TrackBackBlockVisibility
    {
        get => _trackBackBlockVisibility;
        set => _trackBackBlockVisibility = value;
    }

    /// <summary>Whether objects beside the road make a sound when a car passes them.</summary>
    public bool TrackWooshEnabled
    {
        get => _trackWooshEnabled;
        set => _trackWooshEnabled = value;
    }

    public bool TrackTunnelBloom
    {
        get => _trackTunnelBloom;
        set => _trackTunnelBloom = value;
    }

    public bool TrackWetRoad
    {
        get => _trackWetRoad;
        set => _trackWetRoad = value;
    }

    /// <summary>
    /// Measured in texels, starting at 1024. It is separate from RuntimeLightmapSettings, which is
    /// an object with its own values.
    /// </summary>
    public int TrackLightmapSize
    {
        get => _trackLightmapSize;
        set => _trackLightmapSize = value;
    }

    /// <summary>The detail settings of cars, by <see cref="ActorType"/>. Entries may be null.</summary>
    public ActorQualityProfile?[] ActorProfiles
    {
        get => _actorProfiles;
        // Keeps the caller's array without copying it, so later changes to that array show up in
        // this profile. It must be non-null and long enough for each ActorType that is looked up,
        // because the lookups index it directly.
        set => _actorProfiles = value;
    }

    /// <summary>
    /// Returns the stored object itself. If its type is a class, editing the result edits the
    /// profile.
    /// </summary>
    public RuntimeLightmapSettings RuntimeLightmapSettings
    {
        get => _runtimeLightmapSettings;
        set => _runtimeLightmapSettings = value;
    }

    /// <summary>
    /// Stored in _playerVehicleShadow, so it covers the player's car. Despite the name, it can also
    /// select a blob shadow or none, and isn't a plain switch for real-time shadows.
    /// </summary>
    public ActorShadowMode RealTimeVehicleShadow
    {
        get => _playerVehicleShadow;
        set => _playerVehicleShadow = value;
    }

    /// <summary>
    /// The same choice for the other cars. It starts as Blob while the player's car starts as
    /// Realtime, so the two defaults differ on purpose-built fields and must be set separately.
    /// </summary>
    public ActorShadowMode RealTimeOpponentVehicleShadow
    {
        get => _opponentVehicleShadow;
        set => _opponentVehicleShadow = value;
    }

    /// <summary>
    /// Measured in texels, with one value for the profile and not one per shadow mode.
    /// </summary>
    public int VehicleShadowResolution
    {
        get => _vehicleShadowResolution;
        set => _vehicleShadowResolution = value;
    }

    public bool AllowNativeShadow
    {
        get => _allowNativeShadow;
        set => _allowNativeShadow = value;
    }

    /// <summary>Whether the headlights of the player's car light all objects instead of only the road.</summary>
    public bool VehicleProjectorLocalLight
    {
        get => _vehicleProjectorLocalLight;
        set => _vehicleProjectorLocalLight = value;
    }

    public bool EnableSkidsFx
    {
        get => _enableSkidsFx;
        set => _enableSkidsFx = value;
    }

    public bool VehicleHeatHaze
    {
        get => _vehicleHeatHaze;
        set => _vehicleHeatHaze = value;
    }

    /// <summary>
    /// Measured in texels, starting at 1024, and independent of TextureQuality, which counts
    /// skipped mip maps.
    /// </summary>
    public int StickersTextureSize
    {
        get => _stickersTextureSize;
        set => _stickersTextureSize = value;
    }

    /// <summary>
    /// Reads and writes the RacePlayer slot. Null means that no profile is assigned to it, so
    /// callers check before using the result.
    /// </summary>
    public ActorQualityProfile? ActorProfileRacePlayer
    {
        get => GetActorQualityProfile(ActorType.RacePlayer);
        // Writes straight into the current array, so the slot must exist. After ActorProfiles has
        // been replaced by a shorter array, this throws IndexOutOfRangeException.
        set => _actorProfiles[(int)ActorType.RacePlayer] = value;
    }

    /// <summary>
    /// Ghosts have their own slot, so their detail can be set apart from that of the player and AI
    /// cars.
    /// </summary>
    public ActorQualityProfile? ActorProfileRaceGhost
    {
        get => GetActorQualityProfile(ActorType.RaceGhost);
        set => _actorProfiles[(int)ActorType.RaceGhost] = value;
    }

    /// <summary>
    /// An empty slot gives null here. There is no fallback to the player's profile.
    /// </summary>
    public ActorQualityProfile? ActorProfileRaceAI
    {
        get => GetActorQualityProfile(ActorType.RaceAI);
        set => _actorProfiles[(int)ActorType.RaceAI] = value;
    }

    public ActorQualityProfile? ActorProfilePerfShop
    {
        get => GetActorQualityProfile(ActorType.PerfShop);
        set => _actorProfiles[(int)ActorType.PerfShop] = value;
    }

    /// <summary>
    /// Kept apart from the PerfShop slot, so the two can differ.
    /// </summary>
    public ActorQualityProfile? ActorProfileCarDealer
    {
        get => GetActorQualityProfile(ActorType.CarDealer);
        set => _actorProfiles[(int)ActorType.CarDealer] = value;
    }

    public ActorQualityProfile? ActorProfileMap
    {
        get => GetActorQualityProfile(ActorType.Map);
        set => _actorProfiles[(int)ActorType.Map] = value;
    }

    /// <summary>
    /// Shares its value with ActorProfiles[(int)ActorType.Thumbnail], whichever of the two is
    /// written.
    /// </summary>
    public ActorQualityProfile? ActorProfileThumbnail
    {
        get => GetActorQualityProfile(ActorType.Thumbnail);
        set => _actorProfiles[(int)ActorType.Thumbnail] = value;
    }

    public ActorQualityProfile? ActorProfilePodium
    {
        get => GetActorQualityProfile(ActorType.Podium);
        set => _actorProfiles[(int)ActorType.Podium] = value;
    }

    /// <summary>
    /// Follows the same slot rule. A new ActorType needs a similar property here and in
    /// IQuorGraphicsQualityProfile if it is to be reachable by name.
    /// </summary>
    public ActorQualityProfile? ActorProfileStudio
    {
        get => GetActorQualityProfile(ActorType.Studio);
        set => _actorProfiles[(int)ActorType.Studio] = value;
    }
}
