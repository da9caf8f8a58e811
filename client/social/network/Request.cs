/*
 * Models a request between players and reads it from the network's JSON. Request.ParseFromJson
 * goes through the keys that are present and hands the nested object to
 * RequestObject.ParseFromJson; both read their dates with ReadTime. Unknown keys are ignored, and
 * missing ones leave their properties as they were. Parsing therefore adds to the existing state,
 * so use a new Request for each message.
 */
using System.Globalization;

namespace Social;

/// <summary>A request from one player to another, through a social network.</summary>
public sealed class Request(Request.RequestRole role, string id = "")
{
    /// <summary>
    /// Only grows: parsing the same data twice lists the receiver twice.
    /// </summary>
    private readonly List<string> _receiversId = [];

    /// <summary>The player's own role.</summary>
    public enum RequestRole
    {
        Sender = 0,
        Receiver = 1,
    }

    /// <summary>
    /// RequestParameters sends these names in lower case, and ParseFromJson compares with the same
    /// words, such as "askfor" for AskFor. Renaming a member changes what is sent.
    /// </summary>
    public enum ActionType
    {
        Invite = 0,
        Send = 1,
        AskFor = 2,

        /// <summary>It is the receiver's turn.</summary>
        Turn = 3,
    }

    public RequestRole Role { get; set; } = role;
    public string Id { get; set; } = id;
    public string SenderId { get; set; } = "";
    public string SenderName { get; set; } = "";
    /// <summary>
    /// Builds a new array on each read, so changing the result doesn't change the request.
    /// </summary>
    public string[] ReceiverId => [.. _receiversId];
    public string Message { get; set; } = "";

    /// <summary>Custom data from the sender's game.</summary>
    public string Data { get; set; } = "";
    public ActionType Action { get; set; }
    public DateTime CreatedTime { get; set; }
    /// <summary>
    /// Until an object has been parsed, this is the default struct, whose texts are null rather
    /// than empty.
    /// </summary>
    public RequestObject Object { get; set; }

    public void _AddReceiver(string userId) => _receiversId.Add(userId);

    public void ParseFromJson(string text) => ParseFromJson(JSONNode.Parse(text));

    /// <summary>Reads the request. Throws a <see cref="FormatException"/> for an invalid date.</summary>
    public void ParseFromJson(JSONNode? json)
    {
        // Data that is null or no JSON object is treated as empty and changes nothing. If a date
        // is invalid, the exception ends the loop, and values from earlier keys stay set.
        foreach ((string key, JSONNode? value) in json as JSONClass ?? [])
        {
            switch (key)
            {
                case "created_time":
                    CreatedTime = RequestObject.ReadTime(value);
                    break;
                case "message":
                    Message = value.AsText;
                    break;
                case "data":
                    Data = value.AsText;
                    break;
                // The request's ID is followed by the receiver's.
                case "id":
                    // For example, "123_456" gives "123". An ID without an underscore is kept
                    // whole.
                    Id = value.AsText.Split('_')[0];
                    break;
                case "from":
                    SenderId = value?["id"].AsText ?? "";
                    SenderName = value?["name"].AsText ?? "";
                    break;
                case "to":
                    _AddReceiver(value?["id"].AsText ?? "");
                    break;
                case "object":
                    // The object is a struct and its parser returns a changed copy, so the result
                    // must be assigned back.
                    Object = Object.ParseFromJson(value);
                    break;
                case "action_type":
                    // A missing action keeps the current one, but an unknown word becomes Invite.
                    Action = value.AsText switch
                    {
                        "send" => ActionType.Send,
                        "askfor" => ActionType.AskFor,
                        "turn" => ActionType.Turn,
                        _ => ActionType.Invite,
                    };
                    break;
            }
        }
    }

    public override string ToString() =>
        $"Id : {Id}\nCreated Time : {CreatedTime}\nRole : {Role}\nSenderId : {SenderId}\nSenderName : {SenderName}\nMessage : {Message}\nAction : {Action}\n"
        + $"Data : {Data}\nObject : {Object}\nReceiver : [{string.Concat(_receiversId.Select(static receiver => $"{receiver},"))}]\n";
}

/// <summary>The object that a request is about.</summary>
/// <param name="Type">Without the game's own prefix.</param>
public record struct RequestObject(string Id, string Type, string Title, DateTime UpdatedTime, DateTime CreatedTime, bool IsScraped)
{
    /// <summary>Returns a copy with the values from the data. Values that are missing in the data stay unchanged.</summary>
    public readonly RequestObject ParseFromJson(JSONNode? json)
    {
        // Works on a copy, so an invalid date leaves the caller's object untouched.
        RequestObject read = this;
        foreach ((string key, JSONNode? value) in json as JSONClass ?? [])
        {
            switch (key)
            {
                case "id":
                    read.Id = value.AsText;
                    break;
                case "title":
                    read.Title = value.AsText;
                    break;
                case "type":
                    // With the namespace "game", the type "game:coin" becomes "coin".
                    read.Type = value.AsText.Replace($"{FacebookAPI.GetAppNameSpace()}:", "");
                    break;
                case "updated_time":
                    read.UpdatedTime = ReadTime(value);
                    break;
                case "created_time":
                    read.CreatedTime = ReadTime(value);
                    break;
                case "is_scraped":
                    read.IsScraped = value.AsText == "true";
                    break;
            }
        }
        return read;
    }

    public override readonly string ToString() =>
        $"[{{Id : {Id}}}{{Type : {Type}}}{{Title : {Title}}}{{UpdatedTime : {UpdatedTime}}}{{CreatedTime : {CreatedTime}}}{{IsScraped : {IsScraped}}}]";

    /// <summary>
    /// The invariant culture keeps the result independent of the device's language. RoundtripKind
    /// keeps a time that ends in Z as UTC instead of converting it to local time.
    /// </summary>
    internal static DateTime ReadTime(JSONNode? time) =>
        DateTime.Parse(time.AsText, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind);
}
