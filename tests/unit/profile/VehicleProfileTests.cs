/*
 * Checks that a vehicle's stored data and its livery survive reading and writing, and what happens
 * when parts of them are missing or damaged. Most tests start from one complete JSON text and
 * compare whole texts, so a changed field order or number format also makes them fail. The last
 * test checks the geometry of a mirrored sticker before it stores and reads it.
 */
using QuorProfile;
using Vehicle;
using Zorvik.Common;
using Zorvik.Kivo.Rendering.Sticker;

namespace Zorvik.Tests.Profile;

public sealed class VehicleProfileTests : EngineTest
{
    /// <summary>
    /// The text must equal the writer's output character for character, so line breaks are taken
    /// out, including the \r that a checkout with Windows line endings adds.
    /// </summary>
    private static readonly string _whole = """
        {"UID":"3","descUID":"10","modelDescUID":"11","name":"Comet",
        "paintBodyPrimaryUID":"21","paintBodySecondaryUID":"22","paintWheelPrimaryUID":"23","paintWheelSecondaryUID":"24",
        "decalBodyCompleteUID":"31","decalSteeringWheelUID":"2147483647","wear":"37",
        "stickerDescription":"1#1&True&0.063&0.0312&6&1#Base$1&1~1*0*0*1*~1*1*1*1*~1*1*1*1*~star&1~1~10~1~1~15&1~0.2~0.2~0.5~0.5&#",
        "typedPartProfiles":[{"typeUID":"446","currentPartUID":"5","bestBoughtPartUID":"6",
        "typedPartProfiles":[{"typeUID":"1","currentPartUID":"7"}]}],"moduleProfiles":[{"moduleTypeUID":"8","investedCP":"9"}]}
        """.Replace("\n", "").Replace("\r", "");

    [Fact]
    public void VehicleProfileIsReadBackUnchanged()
    {
        var car = new QuorVehicleProfile();
        Assert.True(car.SetFromJSON(JSONNode.Parse(_whole)));
        Assert.Equal(_whole, $"{car.SaveToJSON(null)}");
        // The stored wear of 37 appears only in WearUI, as a fraction. Wear still reads 100.
        Assert.Equal(0.37f, car.WearUI);
        Assert.Equal(100, car.Wear);
        Assert.Equal(22, car.GetPaintUniqueID(PaintTarget.BodySecondary));
        Assert.False(car.IsDirty());

        var stored = DtdTools.Deserialize<QuorVehicleProfile>(DtdTools.Serialize(car))!;
        Assert.Equal(_whole, $"{stored.SaveToJSON(null)}");

        var copy = new QuorVehicleProfile(car, uniqueID: 4);
        // Clears the mark left by copying, so that IsDirty below can only come from the two edits.
        copy._CleanDirty();
        copy.TypedPartProfiles[0].SlotSubPartProfiles[0].CurrentPartUniqueID = 70;
        copy.Sticker.Clear();
        Assert.True(copy.IsDirty());
        // The copy must own its nested parts and its sticker. If it shared them, the edits would
        // show up in the first car.
        Assert.Equal(_whole, $"{car.SaveToJSON(null)}");
    }

    /// <summary>Replaces a text in a car's stored data, and then reads the car.</summary>
    /// <param name="paint">The ID of the primary body paint after reading.</param>
    [Theory]
    [InlineData("\"wear\"", "\"worn\"", false, int.MaxValue)]
    [InlineData("\"paintWheelPrimaryUID\"", "\"other\"", true, int.MaxValue)]
    [InlineData("\"currentPartUID\":\"7\"", "\"other\":\"7\"", false, 21)]
    [InlineData("\"typedPartProfiles\":[{\"typeUID\":\"446\"", "\"other\":[{\"typeUID\":\"446\"", true, 21)]
    public void VehicleProfileIsInvalidOnlyWithoutRequiredValues(string part, string instead, bool isRead, int paint)
    {
        var car = new QuorVehicleProfile();
        Assert.Equal(isRead, car.SetFromJSON(JSONNode.Parse(_whole.Replace(part, instead))));
        // The paint shows how far reading got. Without wear it stops before the paints, and
        // without a nested part's ID it stops after them. If one of the paints is missing, the car
        // is still read, but none of them is taken over, so the ID stays at int.MaxValue.
        Assert.Equal(paint, car.PaintBodyPrimaryUniqueID);
    }

    /// <summary>Reads a stored livery and writes it again.</summary>
    /// <param name="written">The written text, or null if it is the same as the stored text.</param>
    /// <param name="error">Part of the expected log message, or null for no message.</param>
    [Theory]
    [InlineData("1#1&True&0.063&0.0312&6&1#", null, null)]
    [InlineData("1#1&true&0,063&0,0312&6&1#", "1#1&True&0.063&0.0312&6&1#", null)]
    [InlineData("2#1&False&0.1&0.00001&6&900#", "1#1&False&0.1&1E-05&6&4#", "2 != 1")]
    [InlineData(
        "1#1&True&0.063&0.0312&6&1#base$1&1~1*1*1*1*~1*1*1*1*~1*1*1*1*~logo&1~1~10~1~1~15&1~0.2~0.2~0.2~0.2&##",
        "1#1&True&0.063&0.0312&6&1#Base$1&1~1*1*1*1*~1*1*1*1*~1*1*1*1*~logo&1~1~10~1~1~15&1~0.2~0.2~0.2~0.2&#",
        null
    )]
    [InlineData(
        "1#1&False&0.063&0.0312&6&1#Base$1&1~1*1*1*1*~1*1*1*1*~1*1*1*1*~logo&1~1~10~1~1~15&1~0.2~0.2#",
        "1#1&True&0.063&0.0312&6&1#",
        "damaged"
    )]
    [InlineData("nonsense", "1#1&True&0.063&0.0312&6&1#", "damaged")]
    public void DamagedLiveryIsReplacedByTheDefault(string text, string? written, string? error)
    {
        var livery = new StickerDescription();
        livery.Deserialize(text);
        // Small differences are normalised: a decimal comma becomes a point, "base" becomes "Base"
        // and 900 is limited to 4. Another version number is logged, but the content is still
        // used. A damaged sticker discards the whole text, so even the False at its start turns
        // back into the default True.
        Assert.Equal(written ?? text, livery.Serialize());
        Assert.True(livery.Equals(livery.Clone()));
        if (error is not null)
            ExpectError(error);
        // Drops what is left in the log, so that it doesn't count against the test.
        ClearErrors();
    }

    [Fact]
    public void SymmetricStickerIsMirroredOnBothSides()
    {
        var picture = new Rendering.Sticker.StickerSymmetryOperation();
        picture.SetOrthoPosition(new Vector3(2f, 1f, 0f), Vector3.Left, Vector3.Up, halfSize: 1f, near: 0.1f, far: 10f);
        // The two points mirror each other in X, so both sides must map them to the same place in
        // the picture.
        Vector3 left = picture.Left.Position.Matrix.MultiplyPoint(new Vector3(1f, 0.5f, 0.25f));
        Vector3 right = picture.Right.Position.Matrix.MultiplyPoint(new Vector3(-1f, 0.5f, 0.25f));
        Assert.Equal(left, right);
        Assert.InRange(left.X, 0f, 1f);
        Assert.Equal(1f, picture.Left.Position.SymmetryPlane.Normal.X);
        Assert.Equal(-1f, picture.Right.Position.SymmetryPlane.Normal.X);
        var read = new StickerDescription();
        read.Operations.Add(picture);
        string text = read.Serialize();
        // Reading must replace the operations that the description already holds. If it added to
        // them, the second text would be longer.
        read.Deserialize(text);
        Assert.Equal(text, read.Serialize());
    }
}
