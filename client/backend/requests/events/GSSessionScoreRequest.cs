using Zorvik.Kivo.Event;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace Zorvik.Network;

/// <summary>Tells what the player has reached in a session.</summary>
/// <param name="score">Ticks or a place, whatever the session measures.</param>
/// <param name="subScore">With a place, the ticks that it took.</param>
public sealed class GSSessionScoreRequest(int seasonUID, int eventID, Action<bool, GPEventProfile?>? callback, int serieId, int sessionUID, long score,
    long subScore) : IGSGPEventRequest(seasonUID, eventID, callback)
{
    protected override string EventKey => Keys.ScoreEventKey.Value;

    public override bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.ProgressionUpdateError);
        return false;
    }

    protected override JSONClass CreateAttributes()
    {
        JSONClass attributes = base.CreateAttributes();
        attributes[Keys.SerieId.Value] = serieId;
        attributes[Keys.SessionUID.Value] = sessionUID;
        attributes[Keys.Score.Value] = score;
        attributes[Keys.SubScore.Value] = subScore;
        return attributes;
    }
}
