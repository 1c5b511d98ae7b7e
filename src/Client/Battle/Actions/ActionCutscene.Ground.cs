using System.Collections;
using Vellmarch.Battle;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Ui.Effects;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Session.Data;

namespace Vellmarch.Client.Battle.Actions;

/// <summary>Skills that change the field, or the form of a unit.</summary>
public sealed partial class ActionCutscene
{
    private const string UsualSong = "revolutionary";
    private const float SongFade = 1.5f;

    /// <summary>Hangs over the singer as long as the song lasts.</summary>
    private Effect? song;

    /// <summary>A song can be heard; the music of the sides waits until it is over.</summary>
    public bool IsSinging => song is not null;

    /// <summary>A zone spreads from cell to cell.</summary>
    public IEnumerator LayZone(Happening.ZoneLaid zone)
    {
        yield return Land();
        yield return stage.Zones.Spread(zone.Id, zone.Zone, zone.Middle, zone.Cells, BetweenTargets);
    }

    /// <summary>A unit comes that a skill has summoned.</summary>
    public IEnumerator Call(Happening.Entered entered)
    {
        yield return Land();
        if (Spark(deed?.Skill.GetTargetFX(deed.Acted.Level) ?? "", stage.Field.PlaceOf(entered.Cell)) is { } light)
        {
            var callback = light.Add(new FXCallback());
            yield return Wait.Until("somebody who was called", () => !callback || callback.IsHit, callback.LimitTime);
        }

        stage.Appear(entered)?.Arrive();
        yield return Wait.Seconds(BetweenTargets);
    }

    /// <summary>A song begins, and goes on after the action.</summary>
    public IEnumerator Sing(Happening.SongBegan began)
    {
        yield return Land();
        BeginSong(began);
    }

    /// <summary>Lets a song be seen and heard.</summary>
    public void BeginSong(Happening.SongBegan began)
    {
        song?.StopGiving();
        if (stage.Battle.Rules.Tables.GetSkill(began.Skill) is not { } skill || stage.FigureOf(began.Unit) is not { } singer)
            return;
        song = Spark(skill.GetSongFX(began.Level), singer.Object.Position)?.Get<Effect>();
        song?.Object.SetParent(singer.Object, keepWorldPlace: true);
        MusicManager.play(skill.SongBGMName == "" ? UsualSong : skill.SongBGMName, SongFade, SongFade);
    }

    public void EndSong()
    {
        song?.StopGiving();
        song = null;
    }

    /// <summary>A unit turns into another form, or back.</summary>
    public IEnumerator UnitChangeAction(Happening.Changed changed)
    {
        yield return End();
        if (stage.FigureOf(changed.Unit) is not { } figure)
            yield break;
        yield return Darken();
        stage.View.Zoom([figure.Object.Position], BlowShare);
        yield return Wait.Seconds(BeforeStrike);
        // The way back looks like the way there.
        var data = (changed.IsBack ? ClientData.GetUnitData(changed.Kind) : figure.Unit.Row)?.change;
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
