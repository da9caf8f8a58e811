/*
 * Collects what a request dialog needs and turns it into the text parameters for the network,
 * leaving out those that don't apply to the chosen action or receivers.
 */
namespace Social;

/// <summary>A request that the player sends to friends.</summary>
public record struct RequestParameters(string Title, string Message, string Data, string[]? Friends)
{
    public string ObjectType { get; set; } = "";
    public string ObjectID { get; set; } = "";
    public Request.ActionType Action { get; set; } = Request.ActionType.Invite;

    /// <summary>
    /// Changes this struct in place, so calling it on a copy doesn't affect the variable that the
    /// copy came from.
    /// </summary>
    public void SetAction(Request.ActionType action) => Action = action;

    public void SetAction(string objectID, string objectType, Request.ActionType action)
    {
        ObjectID = objectID;
        ObjectType = objectType;
        Action = action;
    }

    /// <summary>Returns the parameters in the form that the network's dialog requires.</summary>
    public readonly Dictionary<string, string> GetRequestParameters()
    {
        var parameters = new Dictionary<string, string>
        {
            ["title"] = Title,
            ["message"] = Message,
            ["data"] = Data,
        };
        // Friends "12" and "34" give "12,34". Without friends the key is left out instead of being
        // sent empty.
        if (Friends is { Length: > 0 })
            parameters["to"] = string.Join(',', Friends);
        // Invite is expressed by the missing key. The others use their lower-case names, so AskFor
        // is sent as "askfor".
        if (Action != Request.ActionType.Invite)
            parameters["action_type"] = Action.ToString().ToLowerInvariant();
        // Only these two actions carry an object; for Turn, ObjectID is ignored.
        if (Action is Request.ActionType.Send or Request.ActionType.AskFor)
            parameters["object_id"] = ObjectID;
        return parameters;
    }

    public override readonly string ToString() =>
        $"Message : {Message}\nTitle : {Title}\nData : {Data}\nObjectID : {ObjectID}\nObjectType : {ObjectType}\nAction : {Action}\n"
        + (Friends is null ? "" : $"Friend : [{string.Concat(Friends.Select(static friend => $"{friend},"))}]\n");
}
