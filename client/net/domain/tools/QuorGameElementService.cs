/*
 * Uploads game catalogs, with one request type for each kind. A service method creates the
 * matching request, gives it the callback and calls its Perform, which passes the catalog to the
 * shared Upload. That method sets the catalog as the request's parameter and sends it. The
 * subclasses differ in action, time-out, endpoint and in how they shape the catalog before
 * uploading.
 */
using Purchase;
using Zorvik.Achievements;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Network;

/// <summary>Uploads catalogs to a server. The game doesn't use this service, and its own servers reject the uploads.</summary>
public class QuorGameElementService : QuorDomainService
{
    /// <summary>
    /// The callback goes straight to Create, as there is nothing to read from the request but
    /// success or failure.
    /// </summary>
    public void PerformUploadGameElements(JSONClass gameElements, Action<bool>? callback, TimeSpan? delay = null) =>
        Create<QuorUploadGameElementRestRequest>(callback, "Fail to upload game elements.", delay).Perform(gameElements);

    public void PerformUploadVehicless(JSONClass vehicles, Action<bool>? callback, TimeSpan? delay = null) =>
        Create<QuorUploadVehiclesRestRequest>(callback, "Fail to upload vehicles.", delay).Perform(vehicles);

    public void PerformUploadGameSettings(JSONClass settings, Action<bool>? callback, TimeSpan? delay = null) =>
        Create<QuorUploadGameSettingsRestRequest>(callback, "Fail to upload GameSettings.", delay).Perform(settings);

    public void PerformUploadBuildings(JSONClass buildings, Action<bool>? callback, TimeSpan? delay = null) =>
        Create<QuorUploadBuildingsRestRequest>(callback, "Fail to upload buildings.", delay).Perform(buildings);
}

/// <summary>Uploads one catalog. This requires no sign-in.</summary>
public abstract class QuorUploadCatalogRestRequest(
    string action,
    HttpTimeOut httpTimeOut = HttpTimeOut.Long,
    string endPoint = QuorServer.EndPoints.AdminFunctionEndPoint
)
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        QuorHttpRestRequest.ReadState.Write,
        httpTimeOut,
        endPoint,
        action,
        QuorHttpRestRequest.Security.None
    )
{
    /// <summary>
    /// The catalog is set without a key, so a subclass whose data needs one must wrap it first.
    /// Nothing is checked here, and the result is whatever Send returns.
    /// </summary>
    private protected bool Upload(JSONNode catalog)
    {
        SetParameter(catalog);
        return Send();
    }
}

/// <summary>
/// Naming the endpoint argument skips the time-out, which stays long. This catalog goes to the
/// catalogs endpoint instead of the default admin one.
/// </summary>
public sealed class QuorUploadGameElementRestRequest()
    : QuorUploadCatalogRestRequest(QuorServer.Actions.SynchronizeMapElementAction, endPoint: QuorServer.EndPoints.CatalogsEndPoint)
{
    public bool Perform(JSONClass gameElements) => Upload(gameElements);
}

/// <summary>
/// Gives only the action, so the long time-out and the admin endpoint apply.
/// </summary>
public sealed class QuorUploadVehiclesRestRequest() : QuorUploadCatalogRestRequest(QuorServer.Actions.UploadVehiclesAction)
{
    public bool Perform(JSONClass vehicles) => Upload(vehicles);
}

public sealed class QuorUploadGameSettingsRestRequest() : QuorUploadCatalogRestRequest(QuorServer.Actions.UploadGameSettingsAction)
{
    public bool Perform(JSONClass settings) => Upload(settings);
}

public sealed class QuorUploadBuildingsRestRequest() : QuorUploadCatalogRestRequest(QuorServer.Actions.UploadBuildingsAction)
{
    public bool Perform(JSONClass buildings) => Upload(buildings);
}

/// <summary>
/// Overrides the long default with a short time-out.
/// </summary>
public sealed class QuorUploadGameExperienceRestRequest()
    : QuorUploadCatalogRestRequest(QuorServer.Actions.SynchronizeExperienceAction, HttpTimeOut.Short)
{
    /// <summary>
    /// Wraps the node in an object under the experience key. A list [1, 2] is sent as an object
    /// with one entry, whose value is [1, 2].
    /// </summary>
    public bool Perform(JSONNode experience) => Upload(new JSONClass { [Keys.Experience.Value] = experience });
}

public sealed class QuorUploadGameVIPLevelsRestRequest()
    : QuorUploadCatalogRestRequest(QuorServer.Actions.SynchronizeVIPLevelsAction, HttpTimeOut.Short)
{
    /// <summary>
    /// Wrapped like the experience data, but under the key for VIP levels.
    /// </summary>
    public bool Perform(JSONNode levels) => Upload(new JSONClass { [Keys.VIPLevels.Value] = levels });
}

public sealed class QuorUploadPurchasableRestRequest() : QuorUploadCatalogRestRequest(QuorServer.Actions.SynchronizePurchasableAction)
{
    /// <summary>
    /// Takes the description object and serializes it here, so callers don't build the JSON
    /// themselves. A null catalog would throw before anything is sent.
    /// </summary>
    public bool Perform(PurchaseDescription catalog) => Upload(catalog.ToJSONString());
}

public sealed class QuorUploadSeasonalContentsRestRequest() : QuorUploadCatalogRestRequest(QuorServer.Actions.UploadSeasonalContentAction)
{
    /// <summary>
    /// Accepts any kind of node and sends it as it is, without a wrapping key.
    /// </summary>
    public bool Perform(JSONNode contents) => Upload(contents);
}

public sealed class QuorUploadAchievementRestRequest() : QuorUploadCatalogRestRequest(QuorServer.Actions.SynchronizeAchievementsAction)
{
    /// <summary>
    /// Serialized at the time of the call, so later changes to the description aren't part of the
    /// upload.
    /// </summary>
    public bool Perform(AchievementDescription achievements) => Upload(achievements.ToJSONString());
}
