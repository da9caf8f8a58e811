/*
 * Chooses the post effects profile for a platform. GetProfile tries the platform's own entry first
 * and then the default, so a platform needs an entry just where it differs.
 */
namespace Zorvik.Graphics;

/// <summary>The post effect profiles by platform, with a default for all others.</summary>
[Storable]
public sealed class PostEffectsPlatformProfilesCollection
{
    [Authored]
    internal PostEffectsGraphicsProfile? _defaultProfile;

    /// <summary>
    /// Null means that there are no platform-specific profiles, and GetProfile accepts that.
    /// </summary>
    [Authored]
    internal PostEffectsGraphicsProfileCollection? _profiles;

    public PostEffectsGraphicsProfile? Default
    {
        get => _defaultProfile;
        set => _defaultProfile = value;
    }

    public PostEffectsGraphicsProfileCollection? Profiles
    {
        get => _profiles;
        set => _profiles = value;
    }

    public PostEffectsGraphicsProfile? GetProfile(Engine.Platform platform)
    {
        // A missing dictionary, a missing entry and an entry holding null all lead to the default,
        // which can itself be null.
        if (_profiles?.TryGetValue(platform, out PostEffectsGraphicsProfile? profile) == true && profile != null)
            return profile;
        return _defaultProfile;
    }
}

public sealed class PostEffectsGraphicsProfileCollection : SerializableDictionary<Engine.Platform, PostEffectsGraphicsProfile>;
