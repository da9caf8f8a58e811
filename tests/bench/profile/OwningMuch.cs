using Database;
using Zorvik.Common;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Player;
using Zorvik.Servers;

namespace Zorvik.Benchmarks;

/// <summary>
/// Measures the time to read a player with 2,000 items. The game reads the player at each sign-in and each return to the main menu.
/// </summary>
public sealed class OwningMuch : IMeasurement
{
    private const int Items = 2000;

    public IEnumerable<Figure> Measure()
    {
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(DataAsset.Create<KivoLeagueCatalog>());
        JSONNode json = JSONNode.Parse(Players.CreateNew().ToJsonString())!;
        json["UID"] = "1";
        json["creationDate"] = 0;
        json["lastLoginDate"] = 0;
        json["inventory"] = JSONNode.Parse(
            $$"""
            { "Livery": [{{string.Join(',', Enumerable.Range(0, Items).Select(static i => $"{{\"livery.{i}\":1}}"))}}] }
            """
        );
        var player = new KivoPlayerProfile();
        yield return new Figure("read a player with 2,000 items", Measuring.Milliseconds(() => player.SetFromJSON(json)), "ms");
        yield return new Figure(
            "allocated by looking for an item",
            Measuring.AllocatedBytes(() => player.KivoInventoryProfile.IsItemOwned("livery.7")),
            "bytes"
        );
    }
}
