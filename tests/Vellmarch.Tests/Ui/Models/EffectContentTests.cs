/*
 * Runs the shipped effects in a scene and compares the skill table with them. The constructor
 * registers the effect templates from the content folder, because both tests look effects up by
 * name. One test follows the effects from start to end, the other collects the names that skills
 * use and loads each of them.
 */
using System.Text.RegularExpressions;
using Vellmarch.Engine.World;
using Vellmarch.Server;
using Vellmarch.Session.Storage;
using Vellmarch.Tests.Engine;

namespace Vellmarch.Tests.Ui.Models;

public partial class EffectContentTests : EngineTest
{
    private readonly ContentFolder content = new(ShippedFolders.Content);

    public EffectContentTests() => EffectTemplates.Register(content);

    [Fact]
    public void Every_effect_of_the_world_can_be_read_and_comes_to_an_end()
    {
        // The last five characters of the file name are cut off, as templates are found without
        // the extension.
        Effect[] effects = [.. content.Below("FX").Select(file => Templates.Find(file[..^5])!.Copy<Effect>())];
        foreach (Effect effect in effects)
            Scenes.Active.Add(effect);
        Frames(10);
        // A looping effect must still have sparks after ten frames. Another may have burnt out by
        // then, so only its emitters are checked.
        Assert.All(effects, effect => Assert.NotEmpty(effect.Data.Loops ? effect.Sparks() : effect.Data.Emitters));
        // An effect that has ended counts as false, so only those still alive are told to stop.
        foreach (Effect effect in effects.Where(effect => effect))
            effect.StopGiving();
        Frames(30);
        Assert.Empty(effects.Where(effect => effect).Select(effect => effect.Name));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Skills_name_effects_that_exist()
    {
        // The group leaves out the quotes, and Distinct keeps a name shared by several skills from
        // being loaded twice.
        string[] named = [.. EffectName().Matches(content.Read("StaticData/Skill.txt")!).Select(match => match.Groups[1].Value).Distinct()];
        Assert.NotEmpty(named);
        Assert.All(named, name => Assert.NotNull(FileManager.LoadFX(name)));
    }

    [GeneratedRegex("\"(FX/[^\"]+)\"")]
    private static partial Regex EffectName();
}
