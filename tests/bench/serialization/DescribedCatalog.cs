/*
 * Builds one catalog of 20,000 objects in memory, then times turning it into bytes and turning
 * those bytes back. The nested types hold no logic; they give the serializer a mix of numbers,
 * strings, an enum, a nullable object and collections to work through. Measure is an iterator, so
 * the catalog is built, and a timing runs, only when the caller asks for the next figure.
 */
using Zorvik.Common;

namespace Zorvik.Benchmarks;

/// <summary>Measures writing and reading a catalog of 20,000 records in the format of <see cref="DtdSerializer"/>.</summary>
public sealed class DescribedCatalog : IMeasurement
{
    public enum Rarity
    {
        Common,
        Rare,
        Epic,
    }

    public class Price
    {
        public int Gold;
        public int Dollars;
    }

    public class Item
    {
        public int Id;
        public string Name = "";
        public string Category = "";
        public float Power;
        public bool IsVisible;
        public Rarity Rarity;
        public Price? Price;
        public List<int> Levels = [];
    }

    public class Catalog
    {
        public List<Item> Items = [];
        public Dictionary<int, string> Titles = [];
    }

    public IEnumerable<Figure> Measure()
    {
        var catalog = new Catalog();
        for (int i = 0; i < 20_000; i++)
        {
            // The values follow from the index, so the content is the same on each run. For i = 41
            // the item gets category 1, power 20.5, rarity Epic (41 % 3 = 2) and levels 1, 2 and
            // 41.
            var price = new Price { Gold = i, Dollars = i * 3 };
            catalog.Items.Add(
                new Item
                {
                    Id = i,
                    Name = $"item {i}",
                    Category = $"category {i % 20}",
                    Power = i * 0.5f,
                    Rarity = (Rarity)(i % 3),
                    Price = price,
                    Levels = [1, 2, i],
                }
            );
        }
        // Made outside the timed calls, so the reading figure contains no writing time.
        byte[] data = DtdTools.Serialize(catalog);
        yield return new Figure(
            "write a catalog of 20,000 records",
            Measuring.Milliseconds(() => DtdTools.Serialize(catalog), times: 20),
            "ms"
        );
        yield return new Figure(
            "read a catalog of 20,000 records",
            Measuring.Milliseconds(() => DtdTools.Deserialize<Catalog>(data), times: 20),
            "ms"
        );
    }
}
