using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Event;

/// <summary>What the player has reached in one session: last time, and at best.</summary>
public sealed class GPEventSessionProfile
{
    public int GPEventSessionDescriptionUID { get; private set; } = -1;
    public KivoEventObjectiveType Type { get; private set; }
    public bool Locked { get; private set; } = true;
    public bool HasScored { get; private set; }

    // In seconds, or a place. The second value is the time that came with a place.
    public float Score { get; private set; }
    public float SubScore { get; private set; }
    public float BestScore { get; private set; }
    public float BestSubScore { get; private set; }
    public int Points { get; private set; }
    public int BestPoints { get; private set; }

    /// <summary>As the catalog has it.</summary>
    public KivoEventObjectiveType GetObjectiveType()
    {
        if (GPEventSerie.GetGPEventSessionDescriptionByUID(GPEventSessionDescriptionUID)?.Objectives is { } objective) return objective.ObjectiveType;
        Logger.LogError(GetType().Name, $"ObjectiveType not found for sessionUID {GPEventSessionDescriptionUID}");
        return KivoEventObjectiveType.Time;
    }

    public bool SetFromJSON(JSONNode? json)
    {
        if (json?[Keys.UID.Value] is not { } uid)
        {
            IKivoEventProfile.LogMissing(GetType());
            return false;
        }
        GPEventSessionDescriptionUID = uid.AsInt;
        if (json[Keys.Type.Value] is { } type)
        {
            if (!Enum.TryParse(type.AsText, ignoreCase: true, out KivoEventObjectiveType read) || !Enum.IsDefined(read))
            {
                Logger.LogError(GetType().Name, $"Invalid enum value {type.AsText} error : there is no such objective");
                return false;
            }
            Type = read;
        }
        if (json[Keys.GPEvents.Locked.Value] is { } locked) Locked = locked.AsBool;
        if (json[Keys.GPEvents.HasScored.Value] is { } hasScored) HasScored = hasScored.AsBool;
        if (json[Keys.GPEvents.Score.Value] is { } score) Score = KivoEventObjectiveTypeHelper.ConvertScoreFromServer(Type, score.AsLong);
        if (json[Keys.GPEvents.SubScore.Value] is { } subScore)
            SubScore = KivoEventObjectiveTypeHelper.ConvertSubScoreFromServer(Type, subScore.AsLong);
        if (json[Keys.GPEvents.BestScore.Value] is { } best) BestScore = KivoEventObjectiveTypeHelper.ConvertScoreFromServer(Type, best.AsLong);
        if (json[Keys.GPEvents.BestSubScore.Value] is { } bestSub)
            BestSubScore = KivoEventObjectiveTypeHelper.ConvertSubScoreFromServer(Type, bestSub.AsLong);
        if (json[Keys.GPEvents.Points.Value] is { } points) Points = points.AsInt;
        if (json[Keys.GPEvents.BestPoints.Value] is { } bestPoints) BestPoints = bestPoints.AsInt;
        return true;
    }
}
