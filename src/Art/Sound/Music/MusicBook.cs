namespace Vellmarch.Art.Sound.Music;

/// <summary>All music of the game.</summary>
public static class MusicBook
{
    public static IReadOnlyList<Piece> Pieces { get; } =
    [
        OpeningMusic.Piece, TitleMusic.Piece, LobbyMusic.Piece, MapMusic.Piece, GatheringMusic.Festival, GatheringMusic.Reveal,
        PlayfulMusic.Piece, TenseMusic.Piece, HeroicMusic.Piece, BossMusic.Piece, EndingMusic.Victory, EndingMusic.Defeat,
        VillageMusic.Piece, NightMusic.Piece, FenMusic.Piece, QuarryMusic.Piece, SnowMusic.Piece, RimMusic.Piece,
        StoryMusic.Warm, StoryMusic.Sad, HushMusic.Piece, WholeSong.Piece,
    ];
}
