/// <summary>What the framework's earlier player profile knows of the world map.</summary>
public abstract class QuorMapProfile
{
    public abstract bool SetLeagueFromJSON(JSONNode? json);
}
