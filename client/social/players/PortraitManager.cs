using Social;
using Zorvik.Common.Player;
using Zorvik.Kivo.Leaderboards;

namespace Zorvik.UI;

/// <summary>Provides the picture of a player, or the country's flag if there is no picture. Callers must release the sprites.</summary>
public static class PortraitManager
{
    /// <summary>Path in the built-in resources.</summary>
    public const string DefaultFlagPath = "Flags/Default";

    /// <summary>Players whose pictures are being loaded.</summary>
    private static readonly List<PlayerImageHandler> _handlers = [];

    /// <summary>The player shown in each picture.</summary>
    private static readonly Dictionary<Sprite, string> _playerImagesLoaded = new(ReferenceEqualityComparer.Instance);
    private static Listeners<Action<bool>> _displaySocialPicturePreferenceChangedEvent;

    static PortraitManager() =>
        GameLoop.Ended += static () =>
        {
            _handlers.Clear();
            _playerImagesLoaded.Clear();
            _displaySocialPicturePreferenceChangedEvent = default;
        };

    /// <summary>Raised when the player has changed whether to show pictures from social networks.</summary>
    public static event Action<bool> DisplaySocialPicturePreferenceChanged
    {
        add => _displaySocialPicturePreferenceChangedEvent.Add(value);
        remove => _displaySocialPicturePreferenceChangedEvent.Remove(value);
    }

    private static IPlayerProfile? Player => GameManager.TryGetInstance?.PlayerProfile;

    /// <summary>The pending requests for one player's picture, oldest first.</summary>
    private sealed class PlayerImageHandler(string authLogin)
    {
        public string AuthLogin { get; } = authLogin;
        public List<PortraitRequest> Requests { get; } = [];
    }

    /// <param name="Placeholder">Displayed until the picture is loaded.</param>
    private sealed record PortraitRequest(LoadPortraitRequestEmitter Emitter, Action<Sprite?>? Callback, Sprite? Placeholder);

    /// <summary>Loads a portrait. The callback may be called twice: first with the flag, then with the picture.</summary>
    /// <returns>An object to cancel the download, or null if nothing is downloaded.</returns>
    public static LoadPortraitRequestEmitter? LoadPortrait(IPlayerProfile profile, Action<Sprite?>? callback)
    {
        if (!CanDisplaySocialPicture(profile))
        {
            callback.Alive?.Invoke(LoadFlag(profile.FlagCountryCode));
            return null;
        }
        if (FindSocialPicture(profile) is not { } picture)
            return LoadImageAsync(profile.PublicId, profile.FlagCountryCode, callback);
        callback.Alive?.Invoke(UIHelpers.Texture2dToSprite(picture));
        return null;
    }

    /// <inheritdoc cref="LoadPortrait(IPlayerProfile, Action{Sprite?})"/>
    public static LoadPortraitRequestEmitter? LoadPortrait(RankField rank, Action<Sprite?>? callback) =>
        rank.IsPlayer && Player is { } player ? LoadPortrait(player, callback) : LoadImageAsync(rank.Login, rank.FlagCountryCode, callback);

    public static Sprite? LoadFlag(string countryCode)
    {
        ResourceFlag? flag =
            countryCode.Length > 0 ? DatabaseManager.TryGetInstance?.FlagDatabase?.GetFlagByCountryCode(countryCode) : null;
        return ResourceManager.TryGetInstance?.GetResource<Sprite>(flag?.Path ?? DefaultFlagPath);
    }

    public static void ReleaseSprite(Sprite? sprite)
    {
        if (sprite is null)
            return;
        ResourceManager.TryGetInstance?.DisposeResource(sprite);
        if (PlayerImageManager.TryGetInstance is { } images && _playerImagesLoaded.Remove(sprite, out string? login))
            images.UnloadPlayerImage(login);
    }

    /// <summary>Cancels a request. Its callback is no longer called.</summary>
    public static void CancelPortraitLoad(LoadPortraitRequestEmitter? emitter)
    {
        if (emitter is null)
            return;
        emitter.Cancel();
        RemoveRequests(emitter);
    }

    /// <summary>Returns whether a player wants pictures from social networks to be shown.</summary>
    /// <param name="profile">Null for the local player.</param>
    public static bool CanDisplaySocialPicture(IPlayerProfile? profile) =>
        (profile ?? Player)?.SettingsProfile.DisplaySocialPicture == true;

    public static void ChangeDisplaySocialPicturePreference(bool display)
    {
        if (Player is not { } player || player.SettingsProfile.DisplaySocialPicture == display)
            return;
        player.SettingsProfile.DisplaySocialPicture = display;
        _displaySocialPicturePreferenceChangedEvent.Alive?.Invoke(display);
    }

    private static Texture? FindSocialPicture(IPlayerProfile profile)
    {
        profile.SocialProfile.GetSocialInfos(out _, out SocialType network);
        return network switch
        {
            SocialType.Facebook => profile.SocialProfile.FacebookImage,
            SocialType.GameCenter => profile.SocialProfile.GameCenterImage,
            SocialType.GooglePlay => profile.SocialProfile.GooglePlayImage,
            _ => null,
        };
    }

    private static LoadPortraitRequestEmitter? LoadImageAsync(string login, string countryCode, Action<Sprite?>? callback)
    {
        Sprite? flag = LoadFlag(countryCode);
        callback.Alive?.Invoke(flag);
        if (login.Length == 0 || Player is not { } player || PlayerImageManager.TryGetInstance is not { } images)
            return null;
        var emitter = new LoadPortraitRequestEmitter();
        PlayerImageHandler? handler = _handlers.Find(each => each.AuthLogin == login);
        if (handler is null)
        {
            handler = new PlayerImageHandler(login);
            _handlers.Add(handler);
        }
        handler.Requests.Add(new PortraitRequest(emitter, callback, flag));
        images.GetImageAsync(player, login, (_, picture) => OnImageLoaded(login, picture, emitter), emitter);
        return emitter;
    }

    /// <summary>Passes a loaded picture to all requests for this player. After a failed download, the player's other requests continue.</summary>
    private static void OnImageLoaded(string login, Texture? picture, LoadPortraitRequestEmitter emitter)
    {
        if (picture == null)
        {
            RemoveRequests(emitter);
            return;
        }
        if (_handlers.Find(each => each.AuthLogin == login) is not { } handler)
        {
            PlayerImageManager.TryGetInstance?.UnloadPlayerImage(login);
            return;
        }
        _handlers.Remove(handler);
        Sprite sprite = UIHelpers.Texture2dToSprite(picture);
        _playerImagesLoaded[sprite] = login;
        foreach (PortraitRequest wish in handler.Requests)
        {
            ReleaseSprite(wish.Placeholder);
            wish.Callback.Alive?.Invoke(sprite);
        }
    }

    private static void RemoveRequests(LoadPortraitRequestEmitter emitter)
    {
        foreach (PlayerImageHandler handler in _handlers)
            handler.Requests.RemoveAll(wish => ReferenceEquals(wish.Emitter, emitter));
        _handlers.RemoveAll(static handler => handler.Requests.Count == 0);
    }
}
