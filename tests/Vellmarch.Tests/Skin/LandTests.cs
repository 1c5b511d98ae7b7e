/*
 * Builds a three by three map for each theme and checks that mesh and plan agree: a cell higher
 * than 0 is firm and has nearly level ground at its middle, any other has neither. Cell i is
 * addressed as (i / 3, i % 3).
 */
using System.Numerics;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Land;

namespace Vellmarch.Tests.Skin;

public class LandTests
{
    /// <summary>Rules and graphics must agree on where units stand, in every region and at every edge.</summary>
    [Theory]
    [InlineData("Village"), InlineData("Fen"), InlineData("Quarry"), InlineData("Snow"), InlineData("VillageNight"), InlineData("Rim"),
        InlineData("Church")]
    public void The_ground_lies_where_units_stand(string theme)
    {
        int[] heights = [1, 2, 3, 1, 0, 1, 4, -1, 1];
        MapPlan plan = new(Region.Of(theme), 3, 3, heights, [0, 1, 0, 7, 0, 9]);
        Assert.Equal(theme, plan.Region.Theme);
        MeshData ground = Landscape.Make(plan, alone: true).Firm.ToMesh();
        for (int i = 0; i < heights.Length; i++)
        {
            Vector3 middle = plan.Middle(i / 3, i % 3);
            bool seen = ground.Vertices.Any(vertex => vertex.Normal.Y > 0.7f && Vector3.Distance(vertex.Position, middle) < 0.2f);
            Assert.Equal(heights[i] > 0, seen);
            Assert.Equal(heights[i] > 0, plan.IsFirm(i / 3, i % 3));
            // Height 1 puts the middle at 1, height 2 at 1.5 and height 4 at 2.5.
            if (heights[i] > 0)
                Assert.Equal((heights[i] + 1) * 0.5f, middle.Y);
        }
    }
}
