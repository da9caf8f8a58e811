using Zorvik.Kivo.Event;
using Zorvik.Kivo.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace Zorvik.Network;

/// <summary>Reports the player's result in a session.</summary>
/// <param name="score">Ticks or a position, depending on the session.</param>
/// <param name="subScore">For a position, the time in ticks.</param>
/// <param name="id">Stays the same each time a score is sent, so that the score counts only once. Null creates a new ID.</param>
/// <param name="driven">The date of the race, in ticks since the start of 1970. 0 for the current date.</param>
public sealed class GSSessionScoreRequest(
    int seasonUID,
    int eventID,
    Action<bool, GPEventProfile?>? callback,
    int serieId,
    int sessionUID,
    long score,
    long subScore,
    string? id = null,
    long driven = 0
) : IGSGPEventRequest(seasonUID, eventID, callback, id)
{
    /// <summary>Whether the services have received the score and refused it.</summary>
    public bool IsScoreRejected { get; private set; }

    protected override string EventKey => Keys.ScoreEventKey.Value;

    public override bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.ProgressionUpdateError);
        return false;
    }

    protected override void OnFailure(JSONNode? response)
    {
        IsScoreRejected = response?[BackendProtocol.Errors] is not null;
        base.OnFailure(response);
    }

    protected override JSONClass CreateAttributes()
    {
        JSONClass attributes = base.CreateAttributes();
        attributes[Keys.SerieId.Value] = serieId;
        attributes[Keys.SessionUID.Value] = sessionUID;
        attributes[Keys.Score.Value] = score;
        attributes[Keys.SubScore.Value] = subScore;
        if (driven > 0)
            attributes[KivoServer.Parameters.Date.Value] = driven;
        return attributes;
    }
}
