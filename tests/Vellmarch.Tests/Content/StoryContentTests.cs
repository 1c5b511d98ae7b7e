/*
 * Gathers the paths and aliases of all bake jobs for stories, worlds and sounds, then reads each
 * event file and looks up what its nodes name. Nothing is baked: a name is good if some job would
 * make it. Missing names are collected in a sorted set and reported together.
 */
using Vellmarch.Art.Baking;
using Vellmarch.Art.Sound;
using Vellmarch.Art.Stories;
using Vellmarch.Art.World;
using Vellmarch.Server;

namespace Vellmarch.Tests.Content;

/// <summary>All places, faces, music and sounds that stories name exist.</summary>
public sealed class StoryContentTests
{
    [Fact]
    public void Everything_that_a_story_shows_is_made()
    {
        HashSet<string> made = new(StringComparer.OrdinalIgnoreCase);
        // Extensions are dropped because the stories name their pictures and sounds without one.
        foreach (BakeJob job in (BakeJob[])[.. StoryJobs.All, .. WorldJobs.All, .. SoundJobs.All])
            made.UnionWith(job.Aliases.Append(job.Path).Select(static path => Path.ChangeExtension(path, null)));

        ContentFolder content = new(ShippedFolders.Content);
        SortedSet<string> missing = [];
        foreach (string file in content.Below("Event").Concat(content.Below("Tut")).Concat(content.Below("Gacha")))
        {
            Assert.True(Json.TryRead(content.Read(file)!, out EventNode[]? nodes, out string problem), problem);
            foreach (EventNode node in nodes)
            {
                Need("UI/BG/", node.background);
                Need("BGM/", node.music);
                Need("SFX/", node.sound);
                // Only faces from 2000 on, apart from the narrator, are looked for as pictures.
                if (node.faceID >= 2000 && node.faceID != EventNode.Narrator)
                    Need("Unit/Image/", $"{node.faceID}");
            }
        }
        Assert.Empty(missing);

        void Need(string folder, string? name)
        {
            // Null and "0" both mean that the node names nothing.
            if (name is not (null or "0") && !made.Contains(folder + name))
                missing.Add(folder + name);
        }
    }
}
