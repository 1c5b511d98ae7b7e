/*
 * Checks what figures wear, hold and do, on models baked for each test. A test first calls Bake,
 * then Build, which loads from the store that Bake has mounted, and then reads single parts by
 * name through Part. The tests cover clothes and colours, hands and faces, weapons in the viewer
 * and in battle, mounts, and the movements of the player's own figure. Several tests put their own
 * user data into the shared ClientData before they build anything.
 */
using System.Numerics;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Engine.World;

namespace Vellmarch.Tests.Ui.Models;

public class FigureTests : ModelTest
{
    private const string Woman = "Unit/_builtin/AvatarUnit_Female";

    /// <summary>
    /// The IDs differ from each other where they can be mixed up, so that a colour or mesh taken
    /// from the wrong field shows in the assertions.
    /// </summary>
    private static readonly AvatarObject Look = new()
    {
        faceID = 2, hairID = 4, clothesID = 2, hairColorID = 1, eyesColorID = 0, skinColorID = 3,
    };

    [Fact]
    public void A_figure_wears_what_its_player_chose()
    {
        Bake("AvatarUnit_Female", "Hair/g4", "Hair/g2");
        SceneObject figure = Build(Woman);
        // The count is taken before Dress, so that a different number afterwards proves that the
        // hair mesh was exchanged.
        int before = Part(figure, "Hair").Surfaces[0].Mesh.Vertices.Length;
        CharactorGen.Dress(figure, Look);

        Assert.NotEqual(before, Part(figure, "Hair").Surfaces[0].Mesh.Vertices.Length);
        Assert.Equal(CharactorGen.GetHairColor(1), Part(figure, "Hair").Material.Dye1);
        Assert.Equal("Head2_g", Part(figure, "Head").Face);
        Assert.Equal((CharactorGen.GetEyesColor(0), CharactorGen.GetSkinColor(3)),
            (Part(figure, "Head").Material.Dye1, Part(figure, "Head").Material.Dye3));
        Assert.Equal(CharactorGen.GetSkinColor(3), Part(figure, "HandL").Material.Dye3);
        Color[] clothes = ClientData.GetAvatarStyleObject(Vellmarch.Shared.Tables.AvatarPart.clothes, 2, 0)!.GetColors();
        // Sorting by name settles which cloth is first and which is last. The first takes clothes
        // colours 0 to 2, the last takes colours 3 and 4 and then the skin colour.
        ModelMaterial[] cloth = [.. Part(figure, "Body").Materials.OrderBy(static material => material.Name)];
        Assert.Equal<Color[]>(clothes[..3], [cloth[0].Dye1, cloth[0].Dye2, cloth[0].Dye3]);
        Assert.Equal<Color[]>([clothes[3], clothes[4], CharactorGen.GetSkinColor(3)], [cloth[^1].Dye1, cloth[^1].Dye2, cloth[^1].Dye3]);

        // With DoNotChangeBodyColor set, Refresh must leave the body's dye alone although
        // ClothColors now begins with black. The same Refresh gets a hair ID of 99, which must not
        // leave the figure without hair.
        AvatarConfig config = figure.Get<AvatarConfig>()!;
        (config.DoNotChangeBodyColor, config.ClothColors[0]) = (true, Color.Black);
        config.HairID = 99;
        config.Refresh();
        Assert.Equal(clothes[0], cloth[0].Dye1);
        Assert.NotEmpty(Part(figure, "Hair").Surfaces);
    }

    [Fact]
    public void Hands_are_changed_one_by_one_and_a_face_of_one_s_own_stays()
    {
        Bake("AvatarUnit_Female", "Unit/2000", "Unit/Mesh/2", "Unit/Mesh/4");
        SceneObject figure = Build(Woman);
        // The surface lists are kept as references, so that identity tells which hand was
        // exchanged. Only the right one may change.
        IReadOnlyList<ModelSurface> right = Part(figure, "HandR").Surfaces, left = Part(figure, "HandL").Surfaces;
        figure.Get<AvatarConfig>()!.ChangeRightHand(AvatarBody.OpenRight);
        Assert.NotSame(right, Part(figure, "HandR").Surfaces);
        Assert.Same(left, Part(figure, "HandL").Surfaces);

        SceneObject latch = Build("Unit/2000");
        HeadSlot head = latch.GetBelow<HeadSlot>()!;
        // SetFace must not replace the face that this unit came with, but SetGA on the same slot
        // must still reach the material.
        string face = Part(latch, "Head").Face;
        head.SetFace("Head1_b");
        head.SetGA(0.5f);
        Assert.Equal((face, 0.5f), (Part(latch, "Head").Face, Part(latch, "Head").Material.Vividness));
    }

    /// <summary>
    /// Each row gives a path, whether the figure's own weapon stays visible, and how many objects
    /// hang in the hand. "0" empties the hand and hides the own weapon too, while "SP", an empty
    /// path and a path without a model bring the own weapon back or leave it there.
    /// </summary>
    [Theory]
    [InlineData("Weapon/232", false, 1)]
    [InlineData("0", false, 0)]
    [InlineData("SP", true, 0)]
    [InlineData("", true, 0)]
    [InlineData("Weapon/nowhere", true, 0)]
    public void A_hand_holds_one_weapon_and_never_loses_its_own(string path, bool showsOwn, int others)
    {
        Bake("AvatarUnit_Female", "Weapon/232", "Weapon/213");
        SceneObject figure = Build(Woman).Spawn();
        WeaponSlot hand = figure.GetAllBelow<WeaponSlot>().Single(static slot => slot.isMainHand);
        hand.EquipWeapon(path);
        Assert.Equal((showsOwn, others), (Part(figure, "WeaponR").Enabled, hand.Object.Children.Count));

        // This second weapon must take the place of whatever the row has put into the hand, so
        // exactly one renderer may remain. SetGA must reach both the held weapon and the figure's
        // own, whichever of them is visible.
        hand.EquipWeapon("Weapon/213");
        hand.SetGA(0.5f);
        ModelRenderer held = Assert.Single(hand.Object.GetAllBelow<ModelRenderer>());
        Assert.Null(held.Rig);
        Assert.Equal((0.5f, 0.5f), (held.Material.Vividness, Part(figure, "WeaponR").Material.Vividness));
    }

    /// <summary>
    /// Each row gives the weapon's design, the type that is returned, the folder of the clips and
    /// the number of models put into the hands. Only 232 adds a model. For 213 the type is -1, and
    /// ClipsOf must still find the Sword clips with it.
    /// </summary>
    [Theory]
    [InlineData(232, 23, "Pole", 1)]
    [InlineData(213, -1, "Sword", 0)]
    [InlineData(911, 91, "Harp", 0)]
    public void A_unit_moves_as_its_weapon_asks_unless_that_came_with_it(int design, int type, string clips, int held)
    {
        Bake("Unit/2000", "Weapon/232", "Weapon/213", "Weapon/911");
        ClientData.instance.UserData = Json.Read<UserDataObject>(
            $$"""{"UID":"me","units":[{"id":2000,"weapon":"w"}],"equipments":{"2000":[{"uuid":"w","id":{{design}} }] } }""");
        SceneObject latch = Build("Unit/2000").Spawn();
        Assert.Equal(type, ModelRoot.GetWeaponTypeAndEquip(latch, 2000));
        Assert.Equal(held, latch.GetAllBelow<WeaponSlot>().Sum(static hand => hand.Object.Children.Count));
        Assert.Contains($"/{clips}/", ModelRoot.ClipsOf(1, 2000, type)!["Idle"]);
        // The user data has no unit 2001, so the answer is -1 and every own weapon must be visible
        // again. A slot without an own weapon gives null here, which also passes as not false.
        Assert.Equal(-1, ModelRoot.GetWeaponTypeAndEquip(latch, 2001));
        Assert.All(latch.GetAllBelow<WeaponSlot>(), static hand => Assert.NotEqual(false, hand.defWeapon?.Enabled));
    }

    /// <summary>
    /// The two weapons are chosen so that a mix-up changes the count. In the first row the player's
    /// 213 would add nothing, but the unit's 232 adds one model. In the second row the unit brings
    /// no weapon, and the player's 232 must not be put into its hand.
    /// </summary>
    [Theory]
    [InlineData(213, 232, 1)]
    [InlineData(232, null, 0)]
    public void In_battle_a_friends_unit_holds_its_own_weapon_and_not_the_players(int mine, int? theirs, int held)
    {
        Bake("Unit/2000", "Weapon/232", "Weapon/213");
        ClientData.instance.UserData = Json.Read<UserDataObject>(
            $$"""{"UID":"me","units":[{"id":2000,"weapon":"w"}],"equipments":{"2000":[{"uuid":"w","id":{{mine}} }] } }""");
        WeaponObject? weapon = theirs is { } id ? new WeaponObject { uuid = "theirs", id = id } : null;
        SceneObject body = UnitFigure.MakeBody(new SeenUnit { ID = 1, UnitID = 2000, Weapon = weapon })!.Value.Body;
        Assert.Equal(held, body.GetAllBelow<WeaponSlot>().Sum(static hand => hand.Object.Children.Count));
    }

    [Fact]
    public void Mounts_need_a_rider_and_follow_what_the_rider_does()
    {
        Bake("Unit/2025", "Mounts/Bustard", "Bird/Idle", "Bird/Run", "Horse/Idle", "Rider/Idle", "Rider/Run");
        // Nothing has told this model which unit rides, so the mount complains and switches itself
        // off. It can then be found only with hiddenToo.
        SceneObject nobody = Build("Unit/2025").Spawn();
        Frames();
        Complaints.Take("No rider!!");
        Assert.False(nobody.GetBelow<Horse>(hiddenToo: true)!.Object.Active);

        SceneObject rider = Build("Unit/2025");
        // The unit and the class clips are in place before Spawn, so the mount finds its rider
        // from the first frame on. After Play("Run") on the rider alone, the mount must be in Run
        // too, and the rider's hips must be raised to the height of a saddle.
        rider.Add(new FakeUnit { UnitID = 2025 });
        ModelRoot.LoadClassAnimConfig(rider, 7, 2025, showWeapon: false);
        rider.Spawn();
        rider.Get<Animator>()!.Play("Run");
        Frames(2);
        FakeHorse mount = rider.GetBelow<FakeHorse>()!;
        Assert.Equal(("Run", "Run"), (mount.Object.Get<Animator>()!.State!.Name, mount.Object.Get<Animator>()!.State!.Clip.Name));
        Assert.True(rider.Get<Rig>()!.Anchor("Hips")!.Position.Y > 0.6f);
    }

    [Fact]
    public void A_figure_turns_with_the_pointer_but_not_with_a_trembling_hand()
    {
        MyUnitNoAnim figure = Scenes.Active.Add(new MyUnitNoAnim());
        // The length of this frame enters the turn. A drag of 3 is ignored and not saved up
        // either, so the drag of 4 alone gives 4 * 0.1 * 20 = 8 degrees backwards, which reads as
        // 352.
        Frames(1, 0.1f);
        figure.OnDrag(new Vector2(3, 0));
        Assert.Equal(Quaternion.Identity, figure.Object.LocalRotation);
        figure.OnDrag(new Vector2(4, 0));
        Assert.Equal(360 - 4 * 0.1f * 20, figure.Object.LocalEulerAngles.Y, 3);
    }

    [Fact]
    public void Whoever_runs_in_faces_the_player_and_whoever_runs_out_is_gone()
    {
        Bake("AvatarUnit_Female", "DemoRun", "DemoIdle", "DemoWalk");
        MyUnit figure = Build(Woman).Add<MyUnit>();
        // The figure is moved aside before it is spawned, and its clips are set up before it runs.
        figure.StandAside();
        figure.Object.Spawn();
        figure.SetupAnim();
        figure.RunIn();
        // The run must last longer than 14 frames and be over after 21. It ends within 0.4 of the
        // origin, in Idle and facing along Z. The run out must end between frames 19 and 23, more
        // than 3 to the side.
        Frames(14);
        Assert.False(figure.done);
        Frames(7);
        Assert.True(figure.done);
        Assert.InRange(figure.Object.LocalPosition.Length(), 0, 0.4f);
        Assert.Equal("Idle", figure.Object.Get<Animator>()!.State!.Name);
        Assert.True(Vector3.Distance(figure.Object.Forward, Vector3.UnitZ) < 0.01f);
        figure.RunOut();
        Frames(19);
        Assert.False(figure.done);
        Frames(4);
        Assert.True(figure.done);
        Assert.True(figure.Object.LocalPosition.X > 3);
    }
}
