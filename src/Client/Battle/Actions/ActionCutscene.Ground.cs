using Vellmarch.Battle;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Engine.World;

namespace Vellmarch.Client.Battle.Actions;

/// <summary>Skills that change the field, or the form of a unit.</summary>
public sealed partial class ActionCutscene
{
    private const string UsualSong = "revolutionary";
    private const float SongFade = 1.5f, SongPace = 0.12f;

    /// <summary>The effect over the singing unit, for as long as the song lasts.</summary>
    private Effect? song;
    private UnitFigure? singer;

    /// <summary>Whether a song is playing. The music of the sides waits until it ends.</summary>
    public bool IsSinging => song is not null;

    /// <summary>Shows a zone spreading from its middle.</summary>
    public IEnumerator LayZone(Happening.ZoneLaid zone)
    {
        yield return Land();
        yield return stage.Zones.Spread(zone.Id, zone.Zone, zone.Middle, zone.Cells);
    }

    /// <summary>Shows the arrival of a summoned unit.</summary>
    public IEnumerator Call(Happening.Entered entered)
    {
        yield return Land();
        if (Spark(action?.Skill.GetTargetFX(action.Acted.Level) ?? "", stage.Field.PlaceOf(entered.Cell)) is { } light)
        {
            FXCallback callback = light.Add(new FXCallback());
            yield return Wait.Until("somebody who was called", () => !callback || callback.IsHit, callback.LimitTime);
        }
        stage.Appear(entered)?.Arrive();
        yield return Wait.Seconds(BetweenTargets);
    }

    /// <summary>Shows the start of a song, which continues after the action.</summary>
    public IEnumerator Sing(Happening.SongBegan began)
    {
        // Whoever hears it looks forward to it before it begins.
        stage.Speech.Hear(began);
        BeginSong(began);
        yield return Land();
        // The music reaches one friend after the other.
        if (singer && action is not null)
        {
            foreach (UnitFigure friend in action.Acted.Cells.Select(stage.FigureAt).OfType<UnitFigure>().Distinct())
            {
                if (friend != singer)
                    friend.Hop(Vector3.Distance(friend.Object.Position, singer.Object.Position) * SongPace);
            }
        }
    }

    /// <summary>Starts the effect and the music of a song.</summary>
    public void BeginSong(Happening.SongBegan began)
    {
        EndSong();
        if (stage.Battle.Rules.Tables.GetSkill(began.Skill) is not { } skill || stage.FigureOf(began.Unit) is not { } figure)
            return;
        singer = figure;
        SystemSFX.Play("SFX/Song");
        singer.Sway(isSinging: true);
        song = Spark(skill.GetSongFX(began.Level), singer.Object.Position)?.Get<Effect>();
        song?.Object.SetParent(singer.Object, keepWorldPlace: true);
        MusicManager.play(skill.SongBGMName == "" ? UsualSong : skill.SongBGMName, SongFade, SongFade);
    }

    public void EndSong()
    {
        song?.StopGiving();
        if (singer)
            singer.Sway(isSinging: false);
        (song, singer) = (null, null);
    }

    /// <summary>Shows a unit changing into another form, or back.</summary>
    public IEnumerator UnitChangeAction(Happening.Changed changed)
    {
        yield return End();
        if (stage.FigureOf(changed.Unit) is not { } figure)
            yield break;
        yield return Darken();
        stage.View.Zoom([figure.Object.Position], BlowShare);
        yield return Wait.Seconds(BeforeStrike);
        // Changing back uses the same effects.
        UnitChangeData? data = (changed.IsBack ? ClientData.GetUnitData(changed.Kind) : figure.Unit.Row)?.change;
        Spark(data?.FXName ?? "", figure.Object.Position);
        yield return Wait.Seconds((data?.firstFXAnimationTime ?? 0) / 1000f);
        stage.Change(figure, changed)?.Arrive();
        yield return Wait.Seconds((data?.lastFXAnimationTime ?? 0) / 1000f);
        stage.View.ZoomBack();
        FX.LightScene(LightTime);
        isDark = false;
        yield return Wait.Seconds(AfterLight);
    }
}
