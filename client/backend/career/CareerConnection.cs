using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using static Zorvik.Common.Player.IPlayerProfile;

namespace Network;

/// <summary>
/// Signs the career in when the world map first asks for something. Who never opens the map sends nothing of all this, and without services the
/// file on this device is enough.
/// </summary>
public static class CareerConnection
{
    private static readonly List<Action<QuorPlayerProfile?>> _waiting = [];
    private static string _sentSeasons = "";
    private static bool _isSending;

    /// <summary>The line has broken since: services that were started anew don't know him any more.</summary>
    private static bool _needsSignIn;

    static CareerConnection() => GameLoop.Ended += static () =>
    {
        _waiting.Clear();
        (_sentSeasons, _isSending, _needsSignIn) = ("", false, false);
    };

    /// <summary>None before it is signed in.</summary>
    public static QuorPlayerProfile? Signed => QuorPlayerProgressionHelper.FindProfile() is { _MultiplayerState: MultiplayerSigningState.Signed } career ? career : null;

    /// <summary>The service, for whose career is signed in.</summary>
    public static T? Find<T>() where T : HttpRequestManager =>
        Signed is not null && INetworkManager.HasInstance ? INetworkManager.GetNetworkService<T>() : null;

    /// <summary>Signs in first, if need be.</summary>
    /// <param name="use">Gets none when that can't be done.</param>
    public static void WithCareer(Action<QuorPlayerProfile?> use)
    {
        QuorPlayerProfile? career = QuorPlayerProgressionHelper.FindProfile();
        if (career is null || (Signed is not null && !_needsSignIn) || KivoPlayerProfile.Current is not { } player || !player.IsSigned() || !INetworkManager.HasInstance
            || INetworkManager.GetNetworkService<QuorPlayerProfileService>() is not { } service)
        {
            use(Signed);
            return;
        }
        _waiting.Add(use);
        if (_waiting.Count > 1) return;
        (career.AuthLogin, career._AuthPassword) = (player.ServerUID, player.AuthLogin);
        service.PerformLogin(career, GameManager.TryGetInstance?.ServerSettings, callback: isSuccess => OnSignedIn(career, isSuccess));
        // The password travels in the sign-in and nowhere else.
        career._AuthPassword = "";
    }

    /// <summary>What was won since the services last heard of it.</summary>
    public static void SendProgress()
    {
        if (_isSending || Signed is not { } career || Find<QuorPlayerProfileService>() is not { } service) return;
        string seasons = string.Concat(career.CarEvents.Select(static each => each.ToJSONString(ignoreDirty: true)));
        if (seasons != _sentSeasons)
            service.PerformUploadPlayerSeasonalContent(career, isSuccess => _sentSeasons = isSuccess ? seasons : _sentSeasons);
        if (!career.HasUnsentProgress) return;
        _isSending = true;
        service.PerformUploadPlayerProgression(career, static _ => _isSending = false);
    }

    private static void RequireSignIn() => _needsSignIn = true;

    private static void OnSignedIn(QuorPlayerProfile career, bool isSuccess)
    {
        // The player goes on with his file.
        career._State = SigninState.Signed;
        _needsSignIn = false;
        if (GSManager.TryGetInstance is { } backend) backend.DisconnectionHandler += RequireSignIn;
        Action<QuorPlayerProfile?>[] waiting = [.. _waiting];
        _waiting.Clear();
        // What there is for him depends on his stars.
        if (isSuccess) SendProgress();
        foreach (Action<QuorPlayerProfile?> use in waiting)
        {
            try
            {
                use(isSuccess ? career : null);
            }
            catch (Exception error)
            {
                // The others wait too.
                Log.Exception(error);
            }
        }
    }
}
