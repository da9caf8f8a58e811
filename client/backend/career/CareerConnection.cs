using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using static Zorvik.Common.Player.IPlayerProfile;

namespace Network;

/// <summary>
/// Signs the player in to the career's services when they are first needed. Without the services, the game uses the career's file on this device.
/// </summary>
public static class CareerConnection
{
    private static readonly List<Action<QuorPlayerProfile?>> _waiting = [];
    private static string _sentSeasons = "";
    private static bool _isSending;

    /// <summary>Whether the player has to sign in again. After a lost connection, the services may no longer have the session.</summary>
    private static bool _needsSignIn;

    static CareerConnection() =>
        GameLoop.Ended += static () =>
        {
            _waiting.Clear();
            _sentSeasons = "";
            _isSending = false;
            _needsSignIn = false;
        };

    /// <summary>The player's career; null until it is signed in.</summary>
    public static QuorPlayerProfile? Signed =>
        QuorPlayerProgressionHelper.FindProfile() is { _MultiplayerState: MultiplayerSigningState.Signed } career ? career : null;

    /// <summary>Returns the service, or null if the career isn't signed in.</summary>
    public static T? Find<T>()
        where T : HttpRequestManager
    {
        return Signed is not null && INetworkManager.HasInstance ? INetworkManager.GetNetworkService<T>() : null;
    }

    /// <summary>Calls the callback with the career, after signing it in if necessary.</summary>
    /// <param name="use">Gets null if the career can't be signed in.</param>
    public static void WithCareer(Action<QuorPlayerProfile?> use)
    {
        QuorPlayerProfile? career = QuorPlayerProgressionHelper.FindProfile();
        bool isSignedIn = Signed is not null && !_needsSignIn;
        if (
            career is null
            || isSignedIn
            || KivoPlayerProfile.Current is not { } player
            || !player.IsSigned()
            || !INetworkManager.HasInstance
            || INetworkManager.GetNetworkService<QuorPlayerProfileService>() is not { } service
        )
        {
            use(Signed);
            return;
        }
        _waiting.Add(use);
        if (_waiting.Count > 1)
            return;
        career.AuthLogin = player.ServerUID;
        career._AuthPassword = player.AuthLogin;
        service.PerformLogin(career, GameManager.TryGetInstance?.ServerSettings, callback: isSuccess => OnSignedIn(career, isSuccess));
        // The password is sent only with the sign-in.
        career._AuthPassword = "";
    }

    /// <summary>Sends the progress that the services haven't received yet.</summary>
    public static void SendProgress()
    {
        if (_isSending || Signed is not { } career || Find<QuorPlayerProfileService>() is not { } service)
            return;
        string seasons = string.Concat(career.CarEvents.Select(static each => each.ToJSONString(ignoreDirty: true)));
        if (seasons != _sentSeasons)
            service.PerformUploadPlayerSeasonalContent(career, isSuccess => _sentSeasons = isSuccess ? seasons : _sentSeasons);
        if (!career.HasUnsentProgress)
            return;
        _isSending = true;
        service.PerformUploadPlayerProgression(career, static _ => _isSending = false);
    }

    private static void RequireSignIn() => _needsSignIn = true;

    private static void OnSignedIn(QuorPlayerProfile career, bool isSuccess)
    {
        // A failed sign-in changes the state. Restore it, because the player continues with the local file.
        career._State = SigninState.Signed;
        _needsSignIn = false;
        if (GSManager.TryGetInstance is { } backend)
            backend.DisconnectionHandler += RequireSignIn;
        Action<QuorPlayerProfile?>[] waiting = [.. _waiting];
        _waiting.Clear();
        // Send the player's stars first, because the events on offer depend on them.
        if (isSuccess)
            SendProgress();
        foreach (Action<QuorPlayerProfile?> use in waiting)
        {
            try
            {
                use(isSuccess ? career : null);
            }
            catch (Exception error)
            {
                // Continue with the other callbacks.
                Log.Exception(error);
            }
        }
    }
}
