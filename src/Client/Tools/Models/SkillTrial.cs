using Vellmarch.Engine.World;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Tools.Models;

/// <summary>Shows the skills of a unit outside of any battle: its clip, the light on a mark beside it, and songs.</summary>
public sealed class SkillTrial(ModelRoot unit) : Component
{
    private const float UntilHit = 0.47f, SongFade = 0.5f;

    private static readonly Vector3 ChestHigh = new(0, 0.5f, 0);

    private Effect? song;

    /// <summary>The place in the room where skills land.</summary>
    public Vector3 SkillPositon { get; set; }

    /// <summary>The skill whose song is heard; null for none.</summary>
    public Skill? Song { get; private set; }

    /// <summary>Whether a skill shows more than the clip of whoever uses it.</summary>
    public static bool HasLight(Skill skill) => skill.GetHitFX(-1) + skill.GetTargetFX(-1) + skill.GetSongFX(-1) != "";

    /// <summary>Uses a skill. A second use of a song ends it.</summary>
    public void UseSkill(Skill skill)
    {
        bool ends = skill == Song;
        CloseSong();
        if (ends)
            return;
        unit.SetSkillAnim(skill);
        FX.Spark(skill.GetTargetFX(-1), SkillPositon);
        if (skill.GetSongFX(-1) is { Length: > 0 } light)
            CreateSong(skill, light);
        StartRoutine("hit", Hit(skill));
    }

    public void CloseSong()
    {
        if (Song is null)
            return;
        song?.StopGiving();
        MusicManager.stop(SongFade);
        (song, Song) = (null, null);
    }

    protected override void OnDestroyed() => CloseSong();

    private void CreateSong(Skill skill, string light)
    {
        song = FX.Spark(light, unit.UnitModel!.Position)?.Get<Effect>();
        song?.Object.SetParent(unit.UnitModel, keepWorldPlace: true);
        Song = skill;
        if (skill.SongBGMName != "")
            MusicManager.play(skill.SongBGMName, SongFade, SongFade);
    }

    private IEnumerator Hit(Skill skill)
    {
        yield return Wait.Seconds(UntilHit);
        FX.Spark(skill.GetHitFX(-1), SkillPositon + ChestHigh);
    }
}
