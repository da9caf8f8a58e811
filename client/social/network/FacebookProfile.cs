/*
 * Holds what a social network tells the game about people, with one class for the player and one
 * for a person who can be invited. Both turn JSON into plain properties. A profile starts with
 * empty values and is filled by Parse, which can run again on the same object. An invitable friend
 * is read once, while it is constructed, and only its Image can be set later.
 */
using System.Globalization;

namespace Social;

/// <summary>The network's data about the player.</summary>
public sealed class FacebookProfile
{
    public string UserId { get; private set; } = "";
    public string FirstName { get; private set; } = "";
    public string Gender { get; private set; } = "";
    public string LastName { get; private set; } = "";
    public string Link { get; private set; } = "";
    public string Locale { get; private set; } = "";
    public string Name { get; private set; } = "";

    /// <summary>Hours.</summary>
    public int Timezone { get; private set; }
    public string UpdatedTime { get; private set; } = "";
    public bool Verified { get; private set; }
    /// <summary>
    /// These defaults leave the range open at both ends. If the data holds only a minimum of 21,
    /// the range becomes 21 to 2147483647, so comparisons need no special case for a missing limit.
    /// </summary>
    public int AgeRangeMin { get; private set; } = int.MinValue;
    public int AgeRangeMax { get; private set; } = int.MaxValue;

    /// <summary>Names of pages that the player likes, by their IDs.</summary>
    public Dictionary<string, string> PageLikes { get; } = [];

    /// <summary>Reads the player's data. A missing age stays unchanged.</summary>
    public void Parse(JSONNode? json)
    {
        if (SocialManager.TryGetInstance is { DebugMode: true })
            Logger.Log(nameof(FacebookProfile), $"Parse : {json}");
        // Unlike the ages, texts aren't kept: a missing key sets its property to an empty string,
        // so parsing partial data erases names that were read before.
        UserId = Text("id");
        FirstName = Text("first_name");
        LastName = Text("last_name");
        Name = Text("name");
        Gender = Text("gender");
        Link = Text("link");
        Locale = Text("locale");
        UpdatedTime = Text("updated_time");
        Timezone = json?["timezone"].AsInt ?? 0;
        // Counts as verified if the data doesn't say.
        Verified = json?["verified"]?.AsBool ?? true;
        AgeRangeMin = json?["age_range"]?["min"]?.AsInt ?? AgeRangeMin;
        AgeRangeMax = json?["age_range"]?["max"]?.AsInt ?? AgeRangeMax;

        string Text(string key) => json?[key].AsText ?? "";
    }

    public override string ToString() =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"""
            UserId : {UserId}
            FirstName : {FirstName}
            LastName : {LastName}
            Gender : {Gender}
            Name : {Name}
            Link : {Link}
            Locale : {Locale}
            Timezone : {Timezone}
            UpdatedTime : {UpdatedTime}
            Verified : {Verified}
            Age : {AgeRangeMin} - {AgeRangeMax}

            """
        );
}

/// <summary>A person on the network who doesn't play yet.</summary>
public sealed class FacebookInvitableFriend(JSONNode json)
{
    public string UserId { get; } = json["id"].AsText;
    public string Name { get; } = json["name"].AsText;

    /// <summary>The address of the person's picture; empty if there is none.</summary>
    public string ImageUrl { get; } =
        json["picture"]?["data"] is { } picture && picture["is_silhouette"].AsText != "true" ? picture["url"].AsText : "";
    public Texture? Image { get; set; }

    /// <summary>
    /// A texture without width counts as no image. ToString relies on this check before it reads
    /// the width.
    /// </summary>
    public bool HasImage() => Image != null && Image.Width > 0;

    public override string ToString() => $"{UserId} : {Name} - {(HasImage() ? $"{Image!.Width}" : "No Photo")}\n";
}
