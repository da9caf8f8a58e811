using System.Reflection;
using Network;
using Purchase;
using Zorvik.Common;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Missions;
using Zorvik.Network;
using Zorvik.TrackCommon;

namespace Zorvik.Tests.Storage;

/// <summary>Tests that the code keeps all names that are stored in players' files or sent to other players' games.</summary>
public sealed class StoredNamesTests : GameTest
{
    private const string Table = "StoredNames.txt";

    private static readonly Assembly[] _game =
    [
        typeof(GameAssemblies).Assembly,
        typeof(TrackPlugin).Assembly,
        typeof(GameProxy).Assembly,
        typeof(HttpRequest).Assembly,
        typeof(Ghost).Assembly,
    ];

    /// <summary>Enums whose members are stored by name.</summary>
    private static readonly (string What, Type Members)[] _kinds =
    [
        ("car event", typeof(RaceModeType)),
        ("challenge", typeof(QuorChallengeProfile.ChallengeState)),
        ("consumable", typeof(Consumable)),
        ("file", typeof(Savegame.SaveType)),
        ("league", typeof(Brenik.Catalogs.MapElement.LeagueLevel)),
        ("network", typeof(global::Social.SocialType)),
        ("objective", typeof(KivoEventObjectiveType)),
        ("price", typeof(ModifierInputType)),
        ("purchase", typeof(PurchaseType)),
        ("rarity", typeof(PartRarity)),
        ("reward", typeof(RewardDeliveryType)),
        ("source", typeof(InventorySource)),
    ];

    /// <summary>
    /// Players would lose data if one of these names changed in the code. ARCHITECTURE.md says which of them can be renamed, and how.
    /// </summary>
    [Fact]
    public void NamesUsedInStoredFilesAreUnchangedInTheCode()
    {
        using var reader = new StreamReader(GetType().Assembly.GetManifestResourceStream(Table)!);
        string[] stored = reader.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
        string[] current =
        [
            .. FindKeys().Select(static key => $"key {key.Value}"),
            .. Savegame.Savegame.ToJSON(new QuorPlayerProfile()).Select(static section => $"section {section.Key}"),
            .. _kinds.SelectMany(static kind => Enum.GetNames(kind.Members).Select(name => $"{kind.What} {name}")),
            .. FindRecords(typeof(KivoMissionsProgression), typeof(Ghost)).Select(static name => $"record {name}"),
        ];
        AssertNone(
            Without(stored, current),
            "The code no longer knows these names, and players lose what is stored under them. "
                + "ARCHITECTURE.md says under \"Stored names\" how each can be renamed all the same:"
        );
        AssertNone(
            Without(current, stored),
            $"Players' files will know these names from now on. Add the lines to tests/unit/storage/{Table}, so that they stay:"
        );
    }

    private static void AssertNone(List<string> names, string why) => Assert.True(names.Count == 0, $"{why}\n{string.Join('\n', names)}");

    /// <summary>Returns the names that are missing in the other list. A name that occurs twice must occur twice there, too.</summary>
    private static List<string> Without(string[] names, string[] others)
    {
        List<string> rest = [.. names];
        foreach (string other in others)
            rest.Remove(other);
        return rest;
    }

    private static IEnumerable<Server.Parameter> FindKeys() =>
        typeof(Server)
            .Assembly.GetTypes()
            .SelectMany(static type =>
                type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            )
            .Where(static field => field.FieldType == typeof(Server.Parameter))
            .Select(static field => (Server.Parameter)field.GetValue(null)!)
            .Distinct();

    /// <summary>Returns the names of all types and fields that are stored with objects of the given types.</summary>
    private static IEnumerable<string> FindRecords(params Type[] roots)
    {
        var binder = new DtdReflectionBinder();
        HashSet<Type> places = [];
        HashSet<Type> found = [];
        foreach (Type root in roots)
            Add(root);
        return found.SelectMany(type => FieldsOf(type).Select(field => $"{type.FullName}.{field.Name}").Prepend(type.FullName!));

        void Add(Type type)
        {
            foreach (Type part in type.GetGenericArguments())
                Add(part);
            if (!IsOurs(type) || !places.Add(type))
                return;
            foreach (Type child in _game.SelectMany(static assembly => assembly.GetTypes()).Where(child => child.IsAssignableTo(type)))
                Add(child);
            for (Type? level = type; level is not null && IsOurs(level) && found.Add(level); level = level.BaseType)
            {
                foreach (FieldInfo field in FieldsOf(level))
                    Add(field.FieldType);
            }
        }

        IEnumerable<FieldInfo> FieldsOf(Type type) =>
            binder.GetFields(type).Where(field => type.IsEnum || binder.IsSerializable(new DtdField { BindData = field }, read: true));

        static bool IsOurs(Type type) =>
            _game.Contains(type.Assembly) && !type.IsGenericType && !type.IsGenericParameter && !type.IsAssignableTo(typeof(EngineObject));
    }
}
