/*
 * Checks the helpers that find derived types, copy object graphs, move data between types, rename
 * texts in fields, and look up defines. The nested classes are the data: Car holds collections, a
 * tuple, a two-dimensional array and a possible cycle, while OldCar and NewCar differ in just the
 * fields that a migration must match, convert or skip. The tests run a helper on such an object
 * and then compare the result field by field.
 */
using Zorvik.Defines;

namespace Zorvik.Tests.Core;

public sealed class ReflectionTests : EngineTest
{
    /// <summary>
    /// Being abstract, this base is left out when includeAbstracts is false. With true it is listed
    /// itself, ahead of its descendants.
    /// </summary>
    private abstract class Agent;

    private class Runner : Agent;

    private sealed class Sprinter : Runner;

    /// <summary>
    /// Has no Equals or GetHashCode of its own, so hash collections find a key by reference only. A
    /// copied dictionary therefore has to be filled again with the copied keys.
    /// </summary>
    [Serializable]
    private sealed class Key(string name)
    {
        public readonly string Name = name;
    }

    [Serializable]
    private class Part
    {
        public string Label = "";

        /// <summary>
        /// Excluded from serialization, so DeepCopy leaves it null and RenameInAllFields doesn't
        /// touch it.
        /// </summary>
        [NonSerialized]
        public string? Cache;
        public Part? Next;
    }

    [Serializable]
    private sealed class Car : Part
    {
        /// <summary>
        /// Private and readonly, with no setter on Parts, so a copy or rename gets at the list only
        /// through the field.
        /// </summary>
        private readonly List<Part> _parts = [];

        public Dictionary<Key, int> Prices = [];
        public HashSet<Key> Bought = [];
        public (string Name, int Number) Driver;
        public string[,] Grid = new string[2, 2];
        public int Speed;
        public List<Part> Parts => _parts;
    }

    /// <summary>
    /// Fields move to NewCar by name. Name and Parts are carried over, Speed has an incompatible
    /// type there, and Gone has no counterpart.
    /// </summary>
    private sealed class OldCar
    {
        public int Speed = 7;
        public string Name = "old";
        public List<OldPart> Parts = [new OldPart { Weight = 3 }, new OldPart { Weight = 4 }];
        public string Gone = "gone";
    }

    private sealed class OldPart
    {
        public int Weight;
    }

    private sealed class NewCar
    {
        public SpeedRange Speed = new();
        public string Name = "";
        public List<NewPart> Parts = [];
        public string Added = "added";
    }

    private sealed class NewPart
    {
        public int Weight = 1;
        public int Price = 9;
    }

    private sealed class SpeedRange
    {
        public int Top = 300;
    }

    [Fact]
    public void DerivedClassesAreFound()
    {
        Assert.Equal([typeof(Runner), typeof(Sprinter)], ReflectionHelpers.FindChildrenClassesTypes<Agent>(includeAbstracts: false));
        // The length already equals the number of names found, so the helper fills this array
        // instead of making one. The later call finds a single name and has to replace the array
        // through the ref parameter.
        string[]? names = new string[3];
        string[]? same = names;
        ReflectionHelpers.FindChildrenClassesNames<Agent>(ref names, includeAbstracts: true);
        Assert.Same(same, names);
        Assert.Equal(["Agent", "Runner", "Sprinter"], names!);
        ReflectionHelpers.GetTypeNames([typeof(Sprinter)], ref names, includeNamespace: true);
        Assert.Equal([typeof(Sprinter).FullName], names!);
    }

    [Fact]
    public void DeepCopySharesNoObjects()
    {
        var car = new Car
        {
            Label = "car",
            Cache = "cache",
            Driver = ("Ada", 7),
            Speed = 3,
        };
        // The car refers to itself, so the copier must remember what it has copied. Otherwise it
        // would never finish, or Next would point to a second copy.
        car.Next = car;
        car.Parts.Add(new Part { Label = "wing" });
        car.Grid[1, 0] = "pole";
        var key = new Key("engine");
        car.Prices[key] = 5;
        car.Bought.Add(key);

        Car copy = ObjectCopier.DeepCopy(car)!;
        Assert.Same(copy, copy.Next);
        Assert.Equal("car", copy.Label);
        Assert.Null(copy.Cache);
        Assert.Equal(("Ada", 7), copy.Driver);
        Assert.Equal("pole", copy.Grid[1, 0]);
        Assert.NotSame(car.Parts[0], copy.Parts[0]);
        // The copied collections must find the copied key, although its hash code differs from the original's.
        Key copiedKey = copy.Prices.Keys.Single();
        Assert.NotSame(key, copiedKey);
        Assert.True(copy.Prices.ContainsKey(copiedKey) && copy.Bought.Contains(copiedKey) && !copy.Bought.Contains(key));
        Assert.Null(ObjectCopier.DeepCopy<Car>(null));
        // OldPart lacks the Serializable attribute and is refused with an exception, whereas null
        // is accepted and gives null.
        Assert.Equal("source", Assert.Throws<ArgumentException>(() => ObjectCopier.DeepCopy(new OldPart())).ParamName);
        Assert.Equal("wing", ObjectCopier.DtdDeepCopy(car.Parts[0])!.Label);
    }

    [Fact]
    public void MigratedObjectKeepsCompatibleFields()
    {
        var moved = (NewCar)ReflectionHelpers.MigrateObjectType(new OldCar(), typeof(NewCar))!;
        Assert.Equal("old", moved.Name);
        // An int can't become a SpeedRange, so the field keeps the value from NewCar's own
        // initializer, as does Added.
        Assert.Equal(300, moved.Speed.Top);
        Assert.Equal("added", moved.Added);
        // List elements are migrated too: the weights 3 and 4 are taken over, and Price, unknown
        // to OldPart, stays at its default of 9.
        Assert.Equal([(3, 9), (4, 9)], moved.Parts.Select(part => (part.Weight, part.Price)));
        // The object already has the target type, and the result is then null rather than the same
        // object.
        Assert.Null(ReflectionHelpers.MigrateObjectType(moved, typeof(NewCar)));
    }

    [Fact]
    public void RenameInAllFieldsChangesNestedTexts()
    {
        var car = new Car
        {
            Label = "Old_Track_Old",
            Cache = "Old",
            Driver = ("Old", 1),
        };
        // The cycle checks that the renaming ends when it meets an object again. The label
        // contains the text twice, and both places must change.
        car.Next = car;
        car.Parts.Add(new Part { Label = "Old wing" });
        ReflectionHelpers.RenameInAllFields(car, "Old", "New");
        Assert.Equal("New_Track_New", car.Label);
        Assert.Equal("Old", car.Cache);
        Assert.Equal("New wing", car.Parts[0].Label);
    }

    [Fact]
    public void DefinesDependOnThePlatformAndProject()
    {
        PlatformManager.Nullify();
        Assert.True(DefineHelper.IsDefined(EnumDefines.USE_GARBAGE_MANAGER) && DefineHelper.IsDefined("TRACK_NETWORK"));
        // Names are compared with case: TRACK_NETWORK is defined, the lower-case form isn't.
        Assert.False(DefineHelper.IsDefined(EnumDefines.NO_IAP) || DefineHelper.IsDefined("track_network"));
        List<string> handheld = DefineProfilesDatabase.GetPlatformProfile(Platform.Switch);
        Assert.Equal(19, handheld.Count);
        Assert.Equal("GOOGLE_CATALOGS", handheld[0]);
        Assert.Equal("DOTWEEN_TMP", handheld[^1]);
        // The caller gets a list of its own, so emptying it must not change the stored profile.
        handheld.Clear();
        Assert.NotEmpty(DefineProfilesDatabase.GetPlatformProfile(Platform.Switch));
        // An unknown platform falls back to the same profile as iOS, but PlatformDefines gives it
        // an empty define.
        Assert.Equal(DefineProfilesDatabase.GetPlatformProfile(Platform.Unknown), DefineProfilesDatabase.GetPlatformProfile(Platform.IOS));
        Assert.Equal(16, DefineProfilesDatabase.GetProjectProfile(Project.Kivo).Count);
        Assert.Empty(DefineProfilesDatabase.GetProjectProfile(Project.Brenik));
        Assert.Equal(["ZORVIK_PC", ""], new[] { Platform.PC, Platform.Unknown }.Select(PlatformDefines.GetPlatformDefine));
        Assert.Equal(["PROJECT_KIVO", ""], new[] { Project.Kivo, Project.None }.Select(ProjectDefines.GetProjectDefine));
    }
}
