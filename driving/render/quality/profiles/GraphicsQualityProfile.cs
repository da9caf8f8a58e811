/*
 * Holds the authored fields behind the game's quality settings and their starting values, on top
 * of the engine settings inherited from IGraphicsQualityProfile. CurrentProfile takes the profile
 * in use from GraphicsQualityManager and casts it, so a non-null profile of another type raises
 * InvalidCastException. Car detail is stored as one array with a slot per ActorType, which
 * GetActorQualityProfile and the named ActorProfile properties share.
 */
using Vehicle;
using Zorvik.Graphics;
using Zorvik.TrackCommon;

namespace Zorvik.Rendering;

/// <summary>A quality profile that adds the settings of this game to the engine's.</summary>
public sealed partial class GraphicsQualityProfile : IGraphicsQualityProfile, IQuorGraphicsQualityProfile
{
    /// <summary>
    /// The numbers start at 1, so a default value of this enum matches no member. The field below
    /// therefore sets its start value explicitly.
    /// </summary>
    public enum ReflectionManagerUpdateMode
    {
        Dynamic = 1,
        Static = 2,
        StaticBaked = 3,
    }

    /// <summary>
    /// None is 0 and is what an unset value would mean. The player and opponent fields override
    /// that with Realtime and Blob.
    /// </summary>
    public enum ActorShadowMode
    {
        None = 0,
        Blob = 1,
        Realtime = 2,
    }

    [Authored]
    internal int _maxTransparentGhost = 2;

    [Authored]
    internal int _maxGhostCount = 5;

    [Authored]
    internal int _maxAiOpponentCount = 5;

    [Authored]
    internal int _maxCarEventOpponentCount = 5;

    [Authored]
    internal int _maxVehiclesInPerformanceShop = 4;

    [Authored]
    internal string _tutorialShopProfileName = "LVLMAXPROFILE";

    [Authored]
    internal bool _simulateVehicleMaxVelocity;

    [Authored]
    internal string _mapLeagueUnlockingParticleName = "";

    [Authored]
    internal string _mapLeagueUnlockedParticleName = "";

    [Authored]
    internal ReflectionManagerUpdateMode _reflectionManagerMode = ReflectionManagerUpdateMode.Dynamic;

    [Authored]
    internal int _cubeMapResolution = 256;

    [Authored]
    internal int _perfShopCubeMapLowResolution = 128;

    [Authored]
    internal int _DualParaboloidMapResolution = 256;

    [Authored]
    internal int _planarReflectionResolution = 256;

    [Authored]
    internal bool _opponentsInReflection;

    [Authored]
    internal int _reflectionBlockCount = 2;

    /// <summary>
    /// In metres, as is the sort resolution that follows.
    /// </summary>
    [Authored]
    internal float _billboardSortThreshold = 200f;

    [Authored]
    internal float _billboardSortResolutionInMeter = 0.2f;

    [Authored]
    internal bool _billboardVisibilityCullingInDirectMode = true;

    [Authored]
    internal int _trackBlockMaxCost = 100;

    [Authored]
    internal int _trackFrontBlockVisibility = 5;

    [Authored]
    internal int _trackBackBlockVisibility = 2;

    [Authored]
    internal bool _trackWooshEnabled = true;

    [Authored]
    internal bool _trackTunnelBloom;

    [Authored]
    internal bool _trackWetRoad;

    [Authored]
    internal int _trackLightmapSize = 1024;

    /// <summary>
    /// ActorType.Count gives the length, so valid indexes run from 0 to Count - 1. The slots start
    /// as null until profiles are assigned.
    /// </summary>
    [Authored]
    internal ActorQualityProfile?[] _actorProfiles = new ActorQualityProfile?[(int)ActorType.Count];

    [Authored]
    internal RuntimeLightmapSettings _runtimeLightmapSettings = new();

    [Authored]
    internal ActorShadowMode _playerVehicleShadow = ActorShadowMode.Realtime;

    [Authored]
    internal ActorShadowMode _opponentVehicleShadow = ActorShadowMode.Blob;

    [Authored]
    internal int _vehicleShadowResolution = 256;

    [Authored]
    internal bool _allowNativeShadow = true;

    [Authored]
    internal bool _vehicleProjectorLocalLight;

    [Authored]
    internal bool _enableSkidsFx;

    [Authored]
    internal bool _vehicleHeatHaze;

    [Authored]
    internal int _stickersTextureSize = 1024;

    /// <summary>The quality profile in use, or null. It depends on how many players share the screen.</summary>
    public static GraphicsQualityProfile? CurrentProfile => (GraphicsQualityProfile?)GraphicsQualityManager.QualityProfile;

    /// <summary>
    /// Returns null for an empty slot. Passing ActorType.Count to the initial array throws, because
    /// Count is its length and not an index.
    /// </summary>
    public ActorQualityProfile? GetActorQualityProfile(ActorType actorType) => _actorProfiles[(int)actorType];
}
