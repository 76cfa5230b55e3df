namespace Zimoweave;

// Its last heart, its ghost, and the way back.
public sealed partial class RavudadePopup
{
    private const float Soon = 1.5f;
    /// <summary>The player was sent here to save it.</summary>
    private bool lastChanceAutoShow;
    private bool lastChanceTriggered;

    /// <summary>It has gone, or it is about to and the player came for that.</summary>
    private Steps? NextOffer()
    {
        if (lastChanceTriggered) return null;
        if (Data.petDead) return HandlePetDeath();
        return lastChanceAutoShow && Data is { IsGrowing: true, petLives: 1 } ? ShowLastChanceSoon() : null;
    }

    /// <summary>It has gone: what is left of it is the player's, and it can be called back.</summary>
    private Steps HandlePetDeath()
    {
        if (Event.ClaimGhost() && Event.Ghost is { } ghost)
        {
            yield return Start(ShowOver(PopupType.Reward, new RewardParam([ghost])));
            OfferSecondChance();
        }
        else yield return Start(ShowLastChanceSoon());
    }

    /// <summary>Once in a visit.</summary>
    private void OfferSecondChance()
    {
        if (lastChanceTriggered) return;
        lastChanceTriggered = true;
        if (Event.IsInProgress) Ask(PopupType.RavudadeLastChance);
    }

    private Steps ShowLastChanceSoon()
    {
        if (Event.IsInProgress)
            using (BlockInput("showingLastChanceSoon", this)) yield return Wait.RealSeconds(Soon);
        OfferSecondChance();
    }

    /// <summary>The ghost can't keep still, and suddenly it is a pet again; then the day breaks.</summary>
    private Steps Revive()
    {
        yield return Start(room.Grow(Data.Age));
        var night = room;
        room = home.Add(LoadPet(), at: 0);
        Refresh();
        yield return night.FadeOut(.9f);
        night.Remove();
    }

    private static void PlayMusic() =>
        AudioManager.Instance.PlayMusic(Data.petDead ? AudioType.MUSIC_Ravudade_Dead : AudioType.MUSIC_Ravudade);

    protected override void OnLeave() => AudioManager.Instance.PlayMusic(AudioType.MUSIC_Map);

    // ---- its name
    private void Rename(string name)
    {
        written = name = name.Trim();
        if (asksForName) return;
        if (name == "") name = RavudadePlayerData.NoName;
        if (name == Data.petName) plate.Field.Text = name;
        else Ask(PopupType.RavudadeRename, name);
    }
}
