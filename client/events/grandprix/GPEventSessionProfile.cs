/*
 * Keeps the player's standing in a single session, which SetFromJSON fills from the services'
 * data. GPEventSerieProfile creates one object per entry in its session list, then finds them by
 * UID and combines their scores into a best score and a total time. The objective type decides how
 * raw scores are converted, so it is read before them. Values absent from the data keep what they
 * had.
 */
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Event;

/// <summary>The player's last and best results in one session.</summary>
public sealed class GPEventSessionProfile
{
    private int _gpEventSessionDescriptionUID = -1;
    private KivoEventObjectiveType _type;
    /// <summary>
    /// Stays locked until the data says otherwise.
    /// </summary>
    private bool _locked = true;
    private bool _hasScored;
    private float _score;
    private float _subScore;
    /// <summary>
    /// GPEventSerieProfile.GetBestScore skips values that aren't above 0, so the initial 0 counts
    /// as no result.
    /// </summary>
    private float _bestScore;
    private float _bestSubScore;
    private int _points;
    private int _bestPoints;

    public int GPEventSessionDescriptionUID => _gpEventSessionDescriptionUID;
    public KivoEventObjectiveType Type => _type;
    public bool Locked => _locked;
    public bool HasScored => _hasScored;

    // A score is a time in seconds or a rank, depending on the type. If the score is a rank, the sub-score is the time in seconds.
    public float Score => _score;
    public float SubScore => _subScore;
    public float BestScore => _bestScore;
    public float BestSubScore => _bestSubScore;
    public int Points => _points;
    public int BestPoints => _bestPoints;

    /// <summary>Returns the objective type from the catalog.</summary>
    public KivoEventObjectiveType GetObjectiveType()
    {
        // Looks the session up in the catalog by UID and ignores `_type`. An unknown session or
        // one without objectives is logged and treated as Time.
        if (GPEventSerie.GetGPEventSessionDescriptionByUID(GPEventSessionDescriptionUID)?.Objectives is { } objective)
            return objective.ObjectiveType;
        Logger.LogError(GetType().Name, $"ObjectiveType not found for sessionUID {GPEventSessionDescriptionUID}");
        return KivoEventObjectiveType.Time;
    }

    public bool SetFromJSON(JSONNode? json)
    {
        // Without a UID nothing is changed.
        if (json?[Keys.UID.Value] is not { } uid)
        {
            IKivoEventProfile.LogMissing(GetType());
            return false;
        }
        _gpEventSessionDescriptionUID = uid.AsInt;
        if (json[Keys.Type.Value] is { } type)
        {
            // TryParse also accepts numeric text that matches no member, hence the IsDefined
            // check. On failure the UID is already stored, but the type and all later values stay
            // as they were.
            if (!Enum.TryParse(type.AsText, ignoreCase: true, out KivoEventObjectiveType read) || !Enum.IsDefined(read))
            {
                Logger.LogError(GetType().Name, $"Invalid enum value {type.AsText} error : there is no such objective");
                return false;
            }
            _type = read;
        }
        if (json[Keys.GPEvents.Locked.Value] is { } locked)
            _locked = locked.AsBool;
        if (json[Keys.GPEvents.HasScored.Value] is { } hasScored)
            _hasScored = hasScored.AsBool;
        // The conversion uses the type set above.
        if (json[Keys.GPEvents.Score.Value] is { } score)
            _score = KivoEventObjectiveTypeHelper.ConvertScoreFromServer(Type, score.AsLong);
        if (json[Keys.GPEvents.SubScore.Value] is { } subScore)
            _subScore = KivoEventObjectiveTypeHelper.ConvertSubScoreFromServer(Type, subScore.AsLong);
        if (json[Keys.GPEvents.BestScore.Value] is { } best)
            _bestScore = KivoEventObjectiveTypeHelper.ConvertScoreFromServer(Type, best.AsLong);
        if (json[Keys.GPEvents.BestSubScore.Value] is { } bestSub)
            _bestSubScore = KivoEventObjectiveTypeHelper.ConvertSubScoreFromServer(Type, bestSub.AsLong);
        if (json[Keys.GPEvents.Points.Value] is { } points)
            _points = points.AsInt;
        if (json[Keys.GPEvents.BestPoints.Value] is { } bestPoints)
            _bestPoints = bestPoints.AsInt;
        return true;
    }
}
