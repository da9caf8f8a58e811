using Zorvik.Common.Player;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;
using Prix = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace Zorvik.Kivo.Event;

/// <summary>A player's score in a session of a grand prix.</summary>
/// <param name="Id">Stays the same each time the score is sent, so that the score counts only once.</param>
/// <param name="Score">Ticks or a rank, depending on the session's objective.</param>
/// <param name="SubScore">For a rank, the time in ticks.</param>
/// <param name="DrivenAt">When the attempt began, in ticks since the start of 1970. The services may receive the score much later.</param>
public sealed record GrandPrixScore(
    string Id,
    string PlayerId,
    int SeasonUID,
    int EventUID,
    int SerieId,
    int SessionUID,
    long Score,
    long SubScore,
    long DrivenAt = 0
)
{
    private const string IdKey = "id";

    public JSONNode ToJSON() =>
        new JSONClass
        {
            [IdKey] = Id,
            [Keys.UID.Value] = PlayerId,
            [Prix.SeasonUID.Value] = SeasonUID,
            [Prix.EventUID.Value] = EventUID,
            [Prix.SerieId.Value] = SerieId,
            [Prix.SessionUID.Value] = SessionUID,
            [Prix.Score.Value] = Score,
            [Prix.SubScore.Value] = SubScore,
            [Keys.Date.Value] = DrivenAt,
        };

    public static GrandPrixScore? Read(JSONNode? json)
    {
        if (json?[IdKey].AsText is not { Length: > 0 } id)
            return null;
        return new GrandPrixScore(
            id,
            json[Keys.UID.Value].AsText,
            json[Prix.SeasonUID.Value].AsInt,
            json[Prix.EventUID.Value].AsInt,
            json[Prix.SerieId.Value].AsInt,
            json[Prix.SessionUID.Value].AsInt,
            json[Prix.Score.Value].AsLong,
            json[Prix.SubScore.Value].AsLong,
            json[Keys.Date.Value].AsLong
        );
    }
}

/// <summary>Stores scores on this device until the services have confirmed them. The connection may be lost at the finish.</summary>
public static class UnconfirmedScores
{
    private const string StoredName = "UnconfirmedScores";

    /// <param name="former">A worse score that no longer counts.</param>
    public static void Add(GrandPrixScore score, GrandPrixScore? former = null) => Store([.. GetAllExcept(former), score]);

    public static void Remove(GrandPrixScore score) => Store(GetAllExcept(score));

    /// <param name="callback">Called once with the result.</param>
    public static void Send(GrandPrixScore score, Action<bool, GPEventProfile?>? callback)
    {
        GSSessionScoreRequest? request = null;
        request = new GSSessionScoreRequest(
            score.SeasonUID,
            score.EventUID,
            OnAnswer,
            score.SerieId,
            score.SessionUID,
            score.Score,
            score.SubScore,
            score.Id,
            score.DrivenAt
        );
        GSManager.Instance.AddRequest(request);

        void OnAnswer(bool success, GPEventProfile? profile)
        {
            // Rejected scores are removed, too, because the services would reject them each time.
            if (success || request is { IsScoreRejected: true })
                Remove(score);
            callback.Alive?.Invoke(success, profile);
        }
    }

    /// <summary>Called after a sign-in. Sends the scores left from earlier connections.</summary>
    public static void SendAll(IPlayerProfile player)
    {
        if (!player.IsSigned())
            return;
        foreach (GrandPrixScore score in Read())
            if (score.PlayerId == player.ServerUID)
                Send(score, null);
    }

    private static List<GrandPrixScore> GetAllExcept(GrandPrixScore? score) => Read().FindAll(waiting => waiting.Id != score?.Id);

    private static List<GrandPrixScore> Read() =>
        StoredPrefsHelper.TryGetString(StoredName, out string stored)
            ? [.. JSONNode.Parse(stored).AsArray.Select(GrandPrixScore.Read).OfType<GrandPrixScore>()]
            : [];

    private static void Store(List<GrandPrixScore> scores)
    {
        if (scores.Count == 0)
            StoredPrefsHelper.EmptyString(StoredName);
        else
            StoredPrefsHelper.SetString(StoredName, new JSONArray(scores.Select(static score => score.ToJSON())).ToString());
        StoredPrefsHelper.Save();
    }
}
