/*
 * Uploads the player's state to the services, with a request class for each part of it, and can
 * also reset the career. Attaching a profile serialises the data into the parameters and, in
 * several classes, keeps a snapshot in _sent. Read later handles the response and clears dirty
 * marks; where texts are compared, it does so only if serialising again gives the same text. Cars,
 * jobs and the workshop share AttachOwnerProfile, which merges BuildParameters with
 * GetExtraParameters, where the event variants add the event's ID. Attach has to come before
 * sending, because Read dereferences the attached profile.
 */
using System.Collections;
using System.Globalization;
using QuorProfile;
using SeasonalContent;
using Zorvik.Network;
using BitArray = Zorvik.Common.BitArray;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Network;

/// <summary>Sends the player profile without its cars and stars. If the profile changes during the transfer, it stays marked as unsent.</summary>
public sealed class QuorUploadPlayerProfileRestRequest()
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        ReadState.Write,
        HttpTimeOut.Short,
        QuorServer.EndPoints.PlayerProfileEndPoint,
        QuorServer.Actions.SetPlayerProfileAction
    )
{
    /// <summary>
    /// Text of the whole profile at the time of attaching, which Read compares with the profile's
    /// state when the response arrives.
    /// </summary>
    private string _sent = "";

    /// <param name="ignoreDirty">Whether to send unchanged fields as well.</param>
    public void AttachPlayerProfile(QuorPlayerProfile playerProfile, bool ignoreDirty)
    {
        AttachPlayerProfile(playerProfile);
        // The snapshot contains unchanged fields too, even if only changed ones are sent. The
        // comparison in Read therefore doesn't depend on the value of ignoreDirty.
        _sent = WritePlayer(playerProfile);
        SetParameters(new Hashtable { [Keys.LogQuorPlayer.Value] = playerProfile.ToJSONString(ignoreDirty) });
    }

    /// <summary>
    /// Doesn't look at the response's content. The result is true even if the profile has changed
    /// and its fields stay marked as unsent.
    /// </summary>
    protected override bool Read(HttpResponse response)
    {
        // Cleared before the profile is serialised again and regardless of the comparison, because
        // the services now have a profile in either case.
        PlayerProfile!.IsDefaultProfile = false;
        if (WritePlayer(PlayerProfile) == _sent)
            PlayerProfile._FieldsSent();
        return true;
    }

    private static string WritePlayer(QuorPlayerProfile player) => player.ToJSONString(ignoreDirty: true).ToString();
}

/// <summary>Sends cars, timed jobs or the workshop's data. They belong to the player, or to an event that lends cars.</summary>
public abstract class QuorUploadOwnerRestRequest(HttpTimeOut httpTimeOut, string endPoint, string action)
    : QuorPlayerRestRequest<IQuorJobsOwnerProfile>(QuorHttpRestRequest.ReadState.Write, httpTimeOut, endPoint, action)
{
    /// <summary>
    /// The base class's PlayerProfile under another name, so it is null until an owner has been
    /// attached.
    /// </summary>
    public IQuorJobsOwnerProfile? OwnerProfile => PlayerProfile;

    protected bool IgnoreDirty { get; private set; }

    /// <param name="ignoreDirty">Whether to send unchanged values as well.</param>
    public void AttachOwnerProfile(IQuorJobsOwnerProfile ownerProfile, bool ignoreDirty)
    {
        // The owner and IgnoreDirty must be set before the two hooks below run: NameEvent reads
        // PlayerProfile, and the overrides of BuildParameters for cars and the workshop read
        // IgnoreDirty.
        PlayerProfile = ownerProfile;
        IgnoreDirty = ignoreDirty;
        Hashtable parameters = BuildParameters(ownerProfile);
        // Extra parameters are written last, so they would replace a parameter of the same name
        // from BuildParameters.
        foreach (DictionaryEntry extra in GetExtraParameters())
            parameters[extra.Key] = extra.Value;
        SetParameters(parameters);
    }

    /// <summary>
    /// Returns the main data of the request. Overrides for cars and jobs also store their snapshot
    /// here, so each call replaces the text that Read compares with.
    /// </summary>
    protected abstract Hashtable BuildParameters(IQuorJobsOwnerProfile owner);

    /// <summary>
    /// Adds nothing by default. The event variants return the result of NameEvent, which is empty
    /// if the owner isn't an event's profile.
    /// </summary>
    protected virtual Hashtable GetExtraParameters() => [];

    /// <summary>Returns the ID of the event that lends the cars, if there is one.</summary>
    protected Hashtable NameEvent() =>
        PlayerProfile is not QuorCarEventProfile lender
            ? []
            : new Hashtable { [Keys.SeasonalContentDescriptionUID.Value] = lender.DescriptionUID.ToString(CultureInfo.InvariantCulture) };
}

/// <summary>Sends all cars, or those that have changed.</summary>
public abstract class QuorUploadPlayerVehiclesRestRequest()
    : QuorUploadOwnerRestRequest(HttpTimeOut.Short, QuorServer.EndPoints.PlayerVehicleEndPoint, QuorServer.Actions.SetPlayerVehiclesAction)
{
    /// <summary>
    /// Text of the cars exactly as they were sent, so either all of them or only the changed ones,
    /// depending on IgnoreDirty.
    /// </summary>
    private string _sent = "";

    /// <summary>
    /// Chosen by IgnoreDirty whenever it is read: a full upload sets all cars, a partial one
    /// updates some. The action is therefore only meaningful after AttachOwnerProfile.
    /// </summary>
    protected override string Action =>
        IgnoreDirty ? QuorServer.Actions.SetPlayerVehiclesAction : QuorServer.Actions.UpdatePlayerVehiclesAction;

    protected override Hashtable BuildParameters(IQuorJobsOwnerProfile owner)
    {
        JSONArray cars = owner.VehiclesToJSONString(IgnoreDirty);
        _sent = cars.ToString();
        return new Hashtable { [Keys.Vehicles.Value] = cars };
    }

    /// <summary>
    /// Serialises with the same IgnoreDirty as the upload, since the texts couldn't be compared
    /// otherwise. For example, if only car A was sent and car B becomes dirty during the transfer,
    /// the new text contains B as well, the texts differ, and the marks of both cars stay.
    /// </summary>
    protected override bool Read(HttpResponse response)
    {
        OwnerProfile!.IsDefaultVehicleProfile = false;
        // A car that was changed during the transfer still has to be sent.
        if (OwnerProfile.VehiclesToJSONString(IgnoreDirty).ToString() == _sent)
            OwnerProfile.VehiclePostUpload();
        return true;
    }
}

public sealed class QuorUploadPlayerRegularVehiclesRestRequest : QuorUploadPlayerVehiclesRestRequest;

public sealed class QuorUploadPlayerEventVehiclesRestRequest : QuorUploadPlayerVehiclesRestRequest
{
    protected override Hashtable GetExtraParameters() => NameEvent();
}

/// <summary>Sends all timed jobs, for example repairs.</summary>
public abstract class QuorUploadPlayerJobsRestRequest()
    : QuorUploadOwnerRestRequest(
        HttpTimeOut.Short,
        QuorServer.EndPoints.PlayerPerformanceShopEndPoint,
        QuorServer.Actions.SetPlayerJobsAction
    )
{
    /// <summary>
    /// Text of the jobs as they were sent, for the comparison in Read.
    /// </summary>
    private string _sent = "";

    protected override Hashtable BuildParameters(IQuorJobsOwnerProfile owner)
    {
        // Jobs are serialised completely each time; the ignoreDirty argument of AttachOwnerProfile
        // has no effect on them.
        JSONArray jobs = owner.JobsToJSONString();
        _sent = jobs.ToString();
        return new Hashtable { [Keys.JobProfile.Value] = jobs };
    }

    /// <summary>
    /// If a job starts or ends during the transfer, the texts differ and the jobs stay dirty, so
    /// that the newer state can still be uploaded.
    /// </summary>
    protected override bool Read(HttpResponse response)
    {
        if (OwnerProfile!.JobsToJSONString().ToString() == _sent)
            OwnerProfile.CleanDirtyJobs();
        return true;
    }
}

public sealed class QuorUploadPlayerRegularJobsRestRequest : QuorUploadPlayerJobsRestRequest;

public sealed class QuorUploadPlayerEventJobsRestRequest : QuorUploadPlayerJobsRestRequest
{
    protected override Hashtable GetExtraParameters() => NameEvent();
}

/// <summary>Sends an empty object for the workshop, which no longer has any data.</summary>
public abstract class QuorUploadPlayerPerformanceShopRestRequest()
    : QuorUploadOwnerRestRequest(
        HttpTimeOut.Normal,
        QuorServer.EndPoints.PlayerPerformanceShopEndPoint,
        QuorServer.Actions.SetPlayerPerformanceShopAction
    )
{
    /// <summary>
    /// A null result is replaced by an empty object, so that the parameter is present in the
    /// request in any case.
    /// </summary>
    protected override Hashtable BuildParameters(IQuorJobsOwnerProfile owner) =>
        new() { [Keys.PlayerPerformanceShop.Value] = owner.PerformanceShopToJSONString(IgnoreDirty) ?? new JSONClass() };

    protected override bool Read(HttpResponse response)
    {
        OwnerProfile!.IsDefaultPerformanceShopProfile = false;
        // No snapshot is compared here, unlike for cars and jobs, because the workshop has no data
        // that could change during the transfer.
        OwnerProfile.CleanDirtyPerformanceShop();
        return true;
    }
}

public sealed class QuorUploadPlayerRegularPerformanceShopRestRequest : QuorUploadPlayerPerformanceShopRestRequest;

public sealed class QuorUploadPlayerEventPerformanceShopRestRequest : QuorUploadPlayerPerformanceShopRestRequest
{
    protected override Hashtable GetExtraParameters() => NameEvent();
}

/// <summary>Sends the player's progress in seasonal content.</summary>
public sealed class QuorUploadPlayerSeasonalContentRestRequest()
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        ReadState.Write,
        HttpTimeOut.Short,
        QuorServer.EndPoints.SeasonalEventEndPoint,
        QuorServer.Actions.SetSeasonalEventAction
    )
{
    /// <summary>
    /// Each content with its own text, so that a change to one of them doesn't keep the others
    /// marked as unsent.
    /// </summary>
    private List<(ISeasonalContentProfile Content, string Text)> _sent = [];

    public override void AttachPlayerProfile(QuorPlayerProfile playerProfile)
    {
        base.AttachPlayerProfile(playerProfile);
        // Seasonal contents and car events go into the same array and under the same parameter.
        // The array also fixes which objects Read will look at later.
        ISeasonalContentProfile[] contents = [.. playerProfile.SeasonalContentProfiles, .. playerProfile.CarEvents];
        _sent = [.. contents.Select(static content => (content, $"{content.ToJSONString(ignoreDirty: true)}"))];
        SetParameter(
            Keys.SeasonalContentProfiles.Value,
            new JSONArray(contents.Select(static content => content.ToJSONString(ignoreDirty: true)))
        );
    }

    protected override bool Read(HttpResponse response)
    {
        // Goes through the contents that were attached, not the profile's current lists, so a
        // content added during the transfer keeps its mark. If one of three contents has changed,
        // the other two are cleaned and that one stays dirty.
        foreach ((ISeasonalContentProfile content, string text) in _sent)
            if ($"{content.ToJSONString(ignoreDirty: true)}" == text)
                content._CleanDirty();
        return true;
    }
}

/// <summary>Sends the stars and the zones that the player has discovered.</summary>
public sealed class QuorUploadPlayerProgressionRestRequest()
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        ReadState.Write,
        HttpTimeOut.Short,
        QuorServer.EndPoints.PlayerProfileEndPoint,
        QuorServer.Actions.SetPlayerProgressionAction
    )
{
    /// <summary>
    /// Text of the progression as it was sent, which Read compares with the current one.
    /// </summary>
    private string _sent = "";

    public override void AttachPlayerProfile(QuorPlayerProfile playerProfile)
    {
        base.AttachPlayerProfile(playerProfile);
        // Serialised once, so that the snapshot and the parameter are certain to describe the same
        // state.
        JSONArray progression = playerProfile.ProgressionToJSONString();
        _sent = progression.ToString();
        SetParameter(Keys.PlayerProgression.Value, progression);
    }

    /// <summary>Marks the progress as sent, unless it has changed during the transfer.</summary>
    protected override bool Read(HttpResponse response)
    {
        if (PlayerProfile!.ProgressionToJSONString().ToString() == _sent)
            PlayerProfile._ProgressSent();
        return true;
    }
}

/// <summary>Sends the items that the player has bought since the last upload.</summary>
public sealed class QuorAddPlayerInventoryRestRequest()
    : QuorUploadInventoryRestRequest(QuorServer.Actions.AddPlayerInventoryAction, ignoreDirty: false);

/// <summary>Sends everything that the player has bought.</summary>
public sealed class QuorUploadPlayerInventoryRestRequest()
    : QuorUploadInventoryRestRequest(QuorServer.Actions.SetPlayerInventoryAction, ignoreDirty: true);

/// <summary>Sends items that the player has bought.</summary>
public abstract class QuorUploadInventoryRestRequest(string action, bool ignoreDirty)
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        QuorHttpRestRequest.ReadState.Write,
        HttpTimeOut.Short,
        QuorServer.EndPoints.PlayerProfileEndPoint,
        action
    )
{
    /// <summary>
    /// The item objects that were dirty when the profile was attached. Read clears the marks on
    /// these same objects.
    /// </summary>
    private QuorInventoryItem[] _sent = [];

    public override void AttachPlayerProfile(QuorPlayerProfile playerProfile)
    {
        base.AttachPlayerProfile(playerProfile);
        // Collected for a full upload as well, since that one also covers the dirty items.
        _sent = [.. playerProfile.InventoryProfile.Items.Where(static item => item.IsDirty)];
        SetParameter(Keys.Inventory.Value, playerProfile.InventoryProfile.ToJSONString(ignoreDirty) ?? new JSONClass());
    }

    protected override bool Read(HttpResponse response)
    {
        // An item that was clean when attached and became dirty during the transfer isn't in the
        // array, so it keeps its mark for the next upload.
        foreach (QuorInventoryItem item in _sent)
            item.IsDirty = false;
        return true;
    }
}

/// <summary>Sends the player's balances. Services that compute them themselves don't accept this.</summary>
public sealed class QuorUploadPlayerWalletRestRequest()
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        ReadState.Write,
        HttpTimeOut.Short,
        QuorServer.EndPoints.PlayerProfileEndPoint,
        QuorServer.Actions.SetPlayerWalletAction
    )
{
    /// <summary>
    /// The profile's dirty flags as set on attaching. This class doesn't clear them; it offers them
    /// through DirtyFields to whoever handles the result.
    /// </summary>
    private readonly BitArray _dirtyFields = new();

    public BitArray DirtyFields => _dirtyFields;

    public override void AttachPlayerProfile(QuorPlayerProfile playerProfile)
    {
        base.AttachPlayerProfile(playerProfile);
        _dirtyFields.Data = playerProfile.DirtyFieldsFlags.Data;
        // Sends the balances whether they have changed or not, so the dirty flags don't decide
        // what is sent.
        SetParameter(Keys.Wallets.Value, playerProfile.WalletProfile.ToJSONString(ignoreDirty: true));
    }
}

/// <summary>Sends the player's league data.</summary>
public sealed class QuorUploadLeagueProfileRestRequest()
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        ReadState.Write,
        HttpTimeOut.Short,
        QuorServer.EndPoints.LeagueEndPoint,
        QuorServer.Actions.SetLeagueProfileAction
    )
{
    public override void AttachPlayerProfile(QuorPlayerProfile playerProfile)
    {
        base.AttachPlayerProfile(playerProfile);
        // The league data lies within the map profile and is sent completely. No dirty marks are
        // cleared here after the upload.
        SetParameter(Keys.Leagues.Value, playerProfile.MapProfile.LeagueProfile.ToJSONString(ignoreDirty: true));
    }
}

/// <summary>Deletes parts of the career on the services, and then this machine's preferences.</summary>
public sealed class QuorResetPlayerProfileRestRequest()
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        ReadState.Write,
        HttpTimeOut.Short,
        QuorServer.EndPoints.PlayerProfileEndPoint,
        QuorServer.Actions.ResetPlayerProfileAction
    )
{
    /// <summary>
    /// The parts to delete, as combined flags. OnHttpUploadProgress reads them during the transfer,
    /// so Perform sets them before it sends the request.
    /// </summary>
    public QuorPlayerProfile.ProfileFlag Profiles { get; set; }

    public bool Perform(QuorPlayerProfile.ProfileFlag profiles, QuorHttpRestRequestPool? requestPool)
    {
        Profiles = profiles;
        // The combined flags are sent as one decimal number in text form: flags with the values 1
        // and 4 would give "5".
        SetParameter(Keys.PlayerProfiles.Value, ((int)profiles).ToString(CultureInfo.InvariantCulture));
        return Perform(requestPool);
    }

    /// <summary>
    /// Called during the upload, after the request was signed. If the profile itself is deleted, the response needn't contain a token.
    /// </summary>
    public override void OnHttpUploadProgress(HttpRequest request, float progress)
    {
        // HasFlag is also true if other parts are deleted together with the profile. Progress can
        // be reported repeatedly, which does no harm because the same value is assigned again.
        if (Profiles.HasFlag(QuorPlayerProfile.ProfileFlag.Profile))
            _secureRequest = Security.None;
    }

    protected override bool Read(HttpResponse response)
    {
        // Done on the response rather than in Perform, so that merely sending the request doesn't
        // delete anything locally. It resets the preferences whichever flags were chosen.
        StoredPrefsHelper.ResetAll();
        return true;
    }
}
