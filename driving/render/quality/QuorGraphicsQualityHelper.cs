/*
 * Gives typed access to the active quality profile and uses its rules for each actor type to find
 * a car's audio and tattoo bundles. GraphicsQualityHelper does the search; without a profile no
 * variant applies and the path comes back in lower case.
 */
using Vehicle;
using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>Provides the quality profile in use, and the paths of the cars' bundles for it.</summary>
public static class QuorGraphicsQualityHelper
{
    public static bool HasProfile => GraphicsQualityManager.HasQualityProfile;

    /// <summary>
    /// A null profile passes through the cast, but a profile of another type throws.
    /// </summary>
    public static IQuorGraphicsQualityProfile? CurrentProfile => (IQuorGraphicsQualityProfile?)GraphicsQualityManager.QualityProfile;

    public static string ComputeQualityProfiledVehicleAudioBundlePath(string rawAudioBundlePath, ActorType actorType) =>
        GraphicsQualityHelper.FormatSafeBundlePath(rawAudioBundlePath, ActorProfile(actorType)?.AudiosBundlesFormatting ?? "");

    public static string ComputeQualityProfiledVehicleTattooBundlePath(string rawTattooBundlePath, ActorType actorType) =>
        GraphicsQualityHelper.FormatSafeBundlePath(rawTattooBundlePath, ActorProfile(actorType)?.TattoosBundlesFormatting ?? "");

    private static ActorQualityProfile? ActorProfile(ActorType actorType) => CurrentProfile?.GetActorQualityProfile(actorType);
}
