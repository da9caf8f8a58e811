using MessageBoard;
using Zorvik.Kivo.Event;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;
using Wallet = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>A request about a grand prix. The grand prix manager stores the progress from its response.</summary>
/// <param name="id">The services execute a request with the same ID only once. Null creates a new ID.</param>
public abstract class IGSGPEventRequest(int seasonUID, int eventUID, Action<bool, GPEventProfile?>? callback, string? id = null)
    : IGSRequest(id)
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
        if (eventUID != None)
            attributes[Keys.EventUID.Value] = JSONNode.Text(eventUID);
        attributes[Keys.SeasonUID.Value] = JSONNode.Text(seasonUID);
        return attributes;
    }

    /// <summary>Returns whether to store the response's progress in a new profile instead of the given one.</summary>
    protected virtual bool MustCreateNewProfile(GPEventProfile? profile) => profile is null;

    protected override void OnSuccess(JSONNode response)
    {
        GPEventProfile? profile = Apply(response[BackendProtocol.ScriptData]);
        OnApplied();
        callback.Alive?.Invoke(true, profile);
    }

    protected override void OnFailure(JSONNode? response)
    {
        Logger.LogError(
            GetType().Name,
            $"Error on GPEvent request (type {GetType().Name} )  for GPEvent {eventUID}\n{response?[BackendProtocol.Errors]}"
        );
        // The base class doesn't notify the player of a refusal.
        if (IsRejected)
            ShowRejection(response![BackendProtocol.Errors]);
        callback.Alive?.Invoke(false, null);
    }

    /// <summary>Shows the dialog for a refusal. The dialog's ID is "GP_" and the key of the refusal.</summary>
    private void ShowRejection(JSONNode? errors)
    {
        if (errors is null || FindReason(errors) is not { } reason || ConfirmDialogManager.TryGetInstance is not { } dialogs)
        {
            HandleError();
        }
        else
        {
            dialogs.QueueDialog(
                $"GP_{reason}",
                null,
                removeCloseButton: true,
                removeDefaultButton: false,
                shouldCloseMessageBoardAfterClick: true
            );
        }
    }

    /// <summary>Returns the refusal to show to the player, or null if the player must be loaded again.</summary>
    protected virtual string? FindReason(JSONNode errors) => Array.Find(GrandPrixRefusals.ShownToPlayers, errors.HasKey);

    /// <summary>Called when the player's progress was updated, before the callback.</summary>
    protected virtual void OnApplied() { }

    /// <summary>Stores the progress from the response. Returns the player's profile in the grand prix, or null if there is none.</summary>
    protected GPEventProfile? Apply(JSONNode? data)
    {
        GPEventManager events = GPEventManager.Instance;
        GPEventProfile? profile = events.GetCurrentGPEventProfile(eventUID);
        if (data?[Keys.GPEventProfile.Value] is { } progress)
        {
            if (MustCreateNewProfile(profile))
                profile = new GPEventProfile();
            events.AddProfileIfMissing(profile!);
            profile!.SetFromJSON(progress);
        }
        if (data?[Keys.GPSeasonProfile.Value] is { } season)
        {
            GPEventSeasonProfile seasonProfile = events.GetEventSeasonProfile(seasonUID) ?? new GPEventSeasonProfile();
            events.AddProfileIfMissing(seasonProfile);
            seasonProfile.SetFromJSON(season);
        }
        events.SetGPEventTiersDescFromJSON(eventUID, data);
        if (data?[Wallet.JsonKey.Value] is { } own && own.HasKey(Wallet.Player.Wallet.Value))
            GameManager.TryGetInstance?.PlayerProfile?.WalletProfile.SetFromJSON(own);
        return profile;
    }
}
