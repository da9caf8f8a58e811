using MessageBoard;
using Zorvik.Kivo.Event;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;
using Wallet = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Asks something about a grand prix. What the answer says of the player's progress is kept by the manager of grands prix.</summary>
/// <param name="id">Of something that was asked before; see <see cref="IGSRequest"/>.</param>
public abstract class IGSGPEventRequest(int seasonUID, int eventUID, Action<bool, GPEventProfile?>? callback, string? id = null) : IGSRequest(id)
{
    private const int None = -1;

    public int SeasonUID => seasonUID;
    public int EventUID => eventUID;
    public override HttpTimeOut Timeout => HttpTimeOut.Long;

    protected abstract string EventKey { get; }
    protected override IReadOnlyCollection<string> RejectionKeys => GrandPrixRefusals.All;

    protected override void SendRequest() => SendEvent(EventKey, CreateAttributes());

    protected virtual JSONClass CreateAttributes()
    {
        var attributes = new JSONClass();
        if (eventUID != None) attributes[Keys.EventUID.Value] = JSONNode.Text(eventUID);
        attributes[Keys.SeasonUID.Value] = JSONNode.Text(seasonUID);
        return attributes;
    }

    /// <summary>Whether what comes is the progress in another try.</summary>
    protected virtual bool MustCreateNewProfile(GPEventProfile? profile) => profile is null;

    protected override void OnSuccess(JSONNode response)
    {
        GPEventProfile? profile = Apply(response[BackendProtocol.ScriptData]);
        OnApplied();
        callback.Alive?.Invoke(true, profile);
    }

    protected override void OnFailure(JSONNode? response)
    {
        Logger.LogError(GetType().Name,
            $"Error on GPEvent request (type {GetType().Name} )  for GPEvent {eventUID}\n{response?[BackendProtocol.Errors]}");
        // Another try would change nothing, but the player wants to know.
        if (IsRejected) ShowRejection(response![BackendProtocol.Errors]);
        callback.Alive?.Invoke(false, null);
    }

    /// <summary>The dialog of each is named like it.</summary>
    private void ShowRejection(JSONNode? errors)
    {
        if (errors is null || Array.Find(GrandPrixRefusals.ShownToPlayers, errors.HasKey) is not { } reason || ConfirmDialogManager.TryGetInstance is not { } dialogs) HandleError();
        else dialogs.QueueDialog($"GP_{reason}", null, removeCloseButton: true, removeDefaultButton: false, shouldCloseMessageBoardAfterClick: true);
    }

    /// <summary>The player's progress is up to date, and nobody has been told yet.</summary>
    protected virtual void OnApplied()
    {
    }

    /// <summary>Answers the player's progress in the grand prix, if there is any.</summary>
    protected GPEventProfile? Apply(JSONNode? data)
    {
        GPEventManager events = GPEventManager.Instance;
        GPEventProfile? profile = events.GetCurrentGPEventProfile(eventUID);
        if (data?[Keys.GPEventProfile.Value] is { } progress)
        {
            if (MustCreateNewProfile(profile)) profile = new GPEventProfile();
            events.Hold(profile!);
            profile!.SetFromJSON(progress);
        }
        if (data?[Keys.GPSeasonProfile.Value] is { } season)
        {
            GPEventSeasonProfile known = events.GetEventSeasonProfile(seasonUID) ?? new GPEventSeasonProfile();
            events.Hold(known);
            known.SetFromJSON(season);
        }
        events.SetGPEventTiersDescFromJSON(eventUID, data);
        if (data?[Wallet.JsonKey.Value] is { } own && own.HasKey(Wallet.Player.Wallet.Value)) GameManager.TryGetInstance?.PlayerProfile?.WalletProfile.SetFromJSON(own);
        return profile;
    }
}
