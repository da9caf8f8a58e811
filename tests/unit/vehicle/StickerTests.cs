/*
 * Checks how liveries are drawn on a car, edited, saved and read back. The constructor builds a
 * small car of three renderers and then adds the VehicleSticker that most tests use. Whether a
 * part wears the livery is read from its property block through Worn. Tests that provoke an error
 * call ExpectError straight after the call that should report it. The generator and the text
 * format are also tested on their own, without the car.
 */
using QuorProfile;
using Zorvik.GameManagement;
using Zorvik.Graphics;
using Zorvik.Kivo.Rendering.Sticker;
using Zorvik.Rendering;
using Zorvik.Rendering.Sticker;
using StickerOperation = Zorvik.Kivo.Rendering.Sticker.StickerOperation;

namespace Zorvik.Tests.Vehicle;

/// <summary>Tests liveries on a car. The body and the steering wheel share a shader, and the tyre has a different one.</summary>
public sealed class StickerTests : GameTest
{
    private static readonly PropertyId _livery = "_TatooTex";

    private readonly SceneObject _car = new("Car");
    private readonly Renderer _body;
    private readonly Renderer _steeringWheel;
    private readonly Renderer _tyre;
    private readonly VehicleSticker _sticker;

    public StickerTests()
    {
        new SceneObject("Stickers").AddComponent<StickerResourceManager>();
        _body = Add("Body", GameShaders.CarBody);
        _steeringWheel = Add("FrontSteeringWheel", GameShaders.CarBody);
        _tyre = Add("Tyre", StickerOperation.StickerShaderName);
        _sticker = _car.AddComponent<VehicleSticker>();
    }

    [Fact]
    public void LiveryAppliesOnlyToBody()
    {
        _sticker.GenerateSticker();
        // A part without the livery has no texture in its property block, so null means that it is
        // not decorated.
        Assert.Equal([true, false, false], new[] { _body, _steeringWheel, _tyre }.Select(static part => Worn(part) is not null));

        Renderer wing = Add("Rear Wing", GameShaders.CarBody);
        // The words are in another order and case than in the part's name, so the match must
        // depend on neither.
        _sticker.GeneratorFilter = "wing REAR";
        _sticker.ReceiverFilter = "wing REAR";
        _sticker.UpdateGraphics();
        // The wing must show the very texture that the body wears, and not a second drawing of it.
        Assert.Same(Worn(_body), Worn(wing));
    }

    [Fact]
    public void HiddenCarRegainsItsLivery()
    {
        _sticker.GenerateSticker();
        var before = (RenderTexture)Worn(_body)!;
        _car.SetActive(false);
        // Hiding the car returns its texture to the pool, so a request with the same description
        // receives that very texture. This plays the part of another user who takes it while the
        // car is hidden.
        RenderTexture others = RenderTextureAllocator.GetTemporary(before.Description);
        Assert.Same(before, others);
        _car.SetActive(true);
        // The old texture is still lent out, so the car must come back with a different one or
        // both users would draw into it.
        Assert.NotSame(others, Worn(_body));
        RenderTextureAllocator.ReleaseTemporary(others);
    }

    [Fact]
    public void PendingStickerJoinsLiveryWhenValidated()
    {
        // Without a pending operation, both calls must report an error and not throw.
        _sticker.ValidatePendingOperation();
        ExpectError("Cannot validate as there is no pending operation.");
        _sticker.CancelPendingOperation();
        ExpectError("Cannot cancel as there is no pending operation.");

        IStickerOperation first = Place();
        IStickerOperation second = Place();
        _sticker.AddPendingOperation(first);
        _sticker.AddPendingOperation(second);
        StepFrames(2);
        Texture? whilePlacing = Worn(_body);
        // Pending operations are drawn on the car but are not yet part of the description, which
        // is what gets saved.
        Assert.True(_sticker.Description.IsEmpty());
        // One call accepts all pending operations, and they join the description in the order in
        // which they were added.
        _sticker.ValidatePendingOperation();
        Assert.Equal(2, _sticker.Description.Operations.Count);
        Assert.Same(first, _sticker.Description.Operations[0]);
        Assert.NotSame(whilePlacing, Worn(_body));

        _sticker.AddPendingOperation(Place());
        StepFrames(1);
        // Cancelling drops only the third, pending operation. The two accepted ones remain, so
        // removing index 0 leaves the second.
        _sticker.CancelPendingOperation();
        _sticker.RemoveOperation(0);
        Assert.Same(second, Assert.Single(_sticker.Description.Operations.ToArray()));
        Assert.False(_sticker.HasPendingOperation());
    }

    [Fact]
    public void ClosedStickerGeneratorRejectsOperations()
    {
        var generator = new StickerGenerator();
        var livery = StickerHelper.CreateStickerDescription();
        livery.Operations.Add(Place());
        var target = new RenderTexture(16, 16);
        // The generator has three states here: never opened, closed after Generate, and kept open.
        // Appending must fail with a different message in each of the first two.
        generator.AppendOperations([], livery, target, target);
        ExpectError("You must call Generate method");
        generator.Generate(livery, target, keepOpened: false);
        generator.AppendOperations([], livery, target, target);
        ExpectError("The sticker generator is closed.");
        generator.Generate(livery, target, keepOpened: true);
        // The generator is open at this point, so the call gets as far as the check of the
        // textures.
        generator.AppendOperations([], livery, target, null);
        ExpectError("Either source or destination texture is null.");
        generator.Close();
        Assert.False(generator.IsOpened());
        generator.Close();
        ExpectError("Cannot close a null command buffer.");
    }

    [Fact]
    public void StickerDebuggerSavesLiveryAndAddsItToProfile()
    {
        var player = new QuorPlayerProfile();
        // AddToProfile needs a vehicle to store the livery in, and the check at the end reads the
        // first one.
        player.Vehicles.Add(new QuorVehicleProfile());
        new SceneObject("game").AddComponent<GameManager>().GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = player;
        var tool = _car.AddComponent<StickerDebugger>();
        // Nothing has been saved yet, so reading must report an error.
        tool.TextDeserializeDescription();
        ExpectError("Cannot read the livery");

        tool.Initialize();
        tool.AddPendingOperation(StickerOperationType.Base);
        tool.AddPendingOperation(StickerOperationType.Symmetry);
        tool.ValidatePendingOperation();
        // Of the two operations added in a row, only the symmetry remains after validating.
        Assert.IsType<StickerSymmetryOperation>(Assert.Single(_sticker.Description.Operations.ToArray()));
        (Action Write, Action Read)[] cases =
        [
            (tool.SerializeDescription, tool.DeserializeDescription),
            (tool.TextSerializeDescription, tool.TextDeserializeDescription),
        ];
        foreach ((Action write, Action read) in cases)
        {
            write();
            // Clearing between writing and reading proves that the operation comes back from the
            // saved form and is not just left over.
            tool.Clear();
            Assert.True(_sticker.Description.IsEmpty());
            read();
            Assert.IsType<StickerSymmetryOperation>(Assert.Single(_sticker.Description.Operations.ToArray()));
        }
        tool.AddToProfile();
        // The images belong to content that isn't available here.
        ClearErrors();
        Assert.Equal(tool.Description, player.Vehicles[0].Sticker);
        // The factor is still 1 at a height of 1080 and becomes 2 one pixel above it.
        Assert.Equal([1f, 2f], new[] { 1080, 1081 }.Select(StickerDebugger.GetScreenUIFactor));
    }

    [Fact]
    public void DamagedLiveryTextGivesEmptyLivery()
    {
        const string plain = "1#1&True&0.063&0.0312&6&1#";
        IStickerDescription livery = StickerHelper.CreateStickerDescription();
        IStickerDescription read = StickerHelper.CreateStickerDescription();
        Assert.Equal(plain, livery.Serialize());
        var operation = new StickerOperation();
        // The -2 gives the text a number that can be found and damaged below. The fractions are
        // exact in binary, so they survive the round trip without rounding.
        operation.Position.Rect = new Rect(0.5f, -2f, 0.25f, 0.125f);
        livery.Operations.Add(operation);
        livery.Operations.Add(new StickerSymmetryOperation());
        string text = livery.Serialize();
        read.Deserialize(text);
        Assert.Equal(livery, read);

        // The target still holds the livery from the previous read, so finding it empty afterwards
        // shows that a failed read also discards the old content.
        read.Deserialize(text.Replace("-2", "-2x", StringComparison.Ordinal));
        ExpectError("Skipped a damaged livery");
        Assert.True(read.IsEmpty());
        // A rival's livery must not take minutes to draw.
        read.Deserialize(plain.Replace("&1#", "&1000000#", StringComparison.Ordinal));
        // The number at the end of the text was raised from 1 to 1000000, and the pass count must
        // still be within the small range.
        Assert.InRange(read.AASettings.PassCount, 1, 4);
    }

    private static StickerOperation Place()
    {
        var operation = new StickerOperation();
        operation.Resource.StickerTexture = Texture.White;
        operation.Resource.StickerMask = Texture.White;
        return operation;
    }

    private static Texture? Worn(Renderer part)
    {
        var own = new PropertyBlock();
        part.GetPropertyBlock(own);
        // The block belongs to the renderer alone, so a texture set on the material would not be
        // found here.
        return own.GetTexture(_livery);
    }

    private Renderer Add(string name, string shader)
    {
        var part = new SceneObject(name, typeof(MeshRenderer));
        part.Transform.SetParent(_car.Transform);
        Renderer renderer = part.GetComponent<MeshRenderer>()!;
        // Each part gets its own material, so the body and the steering wheel have the same shader
        // but not the same material object.
        renderer.SharedMaterial = new Material(Shader.Find(shader)!);
        return renderer;
    }
}
