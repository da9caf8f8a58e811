/// <summary>
/// Names of the images for championship slides. Each slide combines a background, a crest and a car. A number outside a list gives an empty name.
/// </summary>
public sealed class ChampionshipDiapoNames : DataAsset
{
    [Authored]
    internal List<string> _backgrounds = [];

    [Authored]
    internal List<string> _blazons = [];

    [Authored]
    internal List<string> _blazonsChallenge = [];

    [Authored]
    internal List<string> _cars = [];

    public List<string> Backgrounds
    {
        get => _backgrounds;
        set => _backgrounds = value;
    }

    public List<string> Blazons
    {
        get => _blazons;
        set => _blazons = value;
    }

    public List<string> BlazonsChallenge
    {
        get => _blazonsChallenge;
        set => _blazonsChallenge = value;
    }

    public List<string> Cars
    {
        get => _cars;
        set => _cars = value;
    }

    public string GetBackgroundSpriteName(int num) => NameAt(_backgrounds, num);

    public string GetBlazonSpriteName(int num) => NameAt(_blazons, num);

    public string GetBlazonChallengeSpriteName(int num) => NameAt(_blazonsChallenge, num);

    public string GetCarSpriteName(int num) => NameAt(_cars, num);

    private static string NameAt(List<string> names, int index) => (uint)index < (uint)names.Count ? names[index] : "";
}
