using Vellmarch.Art.World.Cast;
using Vellmarch.Art.World.Files;
using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine.World;

namespace Vellmarch.Tests.Art.World;

public class UnitTests
{
    private static readonly string[] NeededClips =
        ["Idle", "Run", "Walk", "Jump", "Wound", "Block", "Dodge", "Dead", "Atk_0", "Cast", "Sit", "Victory"];

    [Fact]
    public void Everybody_has_the_one_skeleton_and_stands_on_the_ground()
    {
        Assert.All(Company.All, look =>
        {
            Model model = ModelReader.Read(look.Name, ModelFile.Pack(look.Make()));
            Assert.Equal(Enum.GetNames<Bone>(), Enumerable.Range(0, model.Skeleton!.Count).Select(i => model.Skeleton[i].Name));
            Assert.InRange(model.Extent.Low.Y, -0.06f, 0.02f);
            Assert.InRange(model.Height, 0.6f, 2.2f);
        });
    }

    [Fact]
    public void Whatever_somebody_carries_every_clip_is_there_and_every_blow_lands()
    {
        foreach (Bearing bearing in Enum.GetValues<Bearing>())
        {
            Clip[] clips = [.. MovementBook.For(bearing).Values.Select(movement =>
                ClipReader.Read(movement.Name, ClipFile.Pack(movement, Build.Female.MakeAnatomy()))!)];
            Assert.Superset(NeededClips.ToHashSet(), clips.Select(clip => clip.Name).ToHashSet());
            Assert.All(clips.Where(clip => clip.Name is "Atk_0" or "Cast"), clip => Assert.Contains(clip.Events, mark => mark.Name == "HitCallback"));
        }
    }
}
