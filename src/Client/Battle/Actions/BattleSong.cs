using Vellmarch.Battle;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Engine.World;

namespace Vellmarch.Client.Battle.Actions;

/// <summary>The song that is sung on the field. It outlasts the action that began it.</summary>
public sealed class BattleSong(SceneController stage)
{
    private const string UsualMusic = "revolutionary";
    private const float Fade = 1.5f, Pace = 0.12f;

    /// <summary>The effect over the singing unit.</summary>
    private Effect? song;
    private UnitFigure? singer;

    /// <summary>Whether a song is playing. The music of the sides waits until it ends.</summary>
    public bool IsPlaying => song is not null;

    /// <summary>Starts the effect and the music.</summary>
    public void Begin(Happening.SongBegan began)
    {
        End();
        if (stage.Battle.Rules.Tables.GetSkill(began.Skill) is not { } skill || stage.FigureOf(began.Unit) is not { } figure)
            return;
        singer = figure;
        SystemSFX.Play("SFX/Song");
        singer.Sway(isSinging: true);
        song = FX.Spark(skill.GetSongFX(began.Level), singer.Object.Position)?.Get<Effect>();
        song?.Object.SetParent(singer.Object, keepWorldPlace: true);
        MusicManager.play(skill.SongBGMName == "" ? UsualMusic : skill.SongBGMName, Fade, Fade);
    }

    /// <summary>Lets the music reach one friend after the other.</summary>
    public void Stir(IEnumerable<UnitFigure> friends)
    {
        if (!singer)
            return;
        foreach (UnitFigure friend in friends)
        {
            if (friend != singer)
                friend.Hop(Vector3.Distance(friend.Object.Position, singer.Object.Position) * Pace);
        }
    }

    public void End()
    {
        song?.StopGiving();
        if (singer)
            singer.Sway(isSinging: false);
        (song, singer) = (null, null);
    }
}
