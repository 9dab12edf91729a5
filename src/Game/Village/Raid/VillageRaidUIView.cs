using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Village.Visits;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Raid;

/// <summary>What lies over a village that is raided: its pits, what has been found so far, and how it has ended.</summary>
public sealed class VillageRaidUIView : Node, IVillageUIView
{
    private const int FlyingCoins = 8;
    private const float CardFades = 0.2f;
    private const float PartyStarts = 0.7f;
    private const float PartyEnds = 3.5f;
    private const float TitleTime = 0.3f;
    private const float NoCoinsOverPit = 120;

    /// <summary>Where the pet stands, from the middle of its pit.</summary>
    public static readonly Vector2 PetBesidePit = new(-120, -40);

    private readonly Node _pitsRoot = new() { Anchor = Anchor.Stretch };
    private readonly VillageEnemyUIView _enemyView = new();
    private readonly RaidHaul _haul = new();
    private readonly VillageRaidTriesCounter _triesCounter = new() { Anchor = Anchor.Bottom, Y = 118 };
    private readonly Party _party = new() { Place = (0, 120, 1080, 1080) };
    private readonly Label _noCoinsPopup = new(Texts.RaidEmptyLabel) { Font = Fonts.Spin, FontSize = 38, Scale = 0 };
    private readonly Node _endCongrat = new() { Place = (90, 164, 900, 324), Touchable = false };
    private readonly RaidEndPanel _endPanel = new();
    private readonly PressBursts _presses = new();
    private readonly Flight _coins = new(Pictures.FxCoin1, Pictures.FxCoin2, Pictures.FxCoin3, Pictures.FxCoin4)
    {
        BurstTime = 0.12f, FlightTime = 0.38f, Spread = 90, PictureWidth = 56,
    };

    [Inject] private readonly Live<RaidEnemyModel> _enemy = null!;
    [Inject] private readonly IAudioManager _audioManager = null!;
    [Inject] private readonly PictureStore _pictures = null!;
    [Inject] private readonly Stage _stage = null!;
    private Party? _farParty;
    private Motion? _noCoinsSequence;
    private int _awaited;

    public VillageRaidUIView()
    {
        Anchor = Anchor.Stretch;
        Children = [_coins, _pitsRoot, _enemyView, _haul, _triesCounter, _noCoinsPopup, _endCongrat, _party, _endPanel, _presses];
    }

    /// <summary>The player has pressed several times in a row.</summary>
    public event Action? OnDoubleClick
    {
        add => _presses.OnDoubleClick += value;
        remove => _presses.OnDoubleClick -= value;
    }

    /// <summary>Done when the player has been told that the last empty pit holds nothing.</summary>
    public Task EmptyPitTold { get; private set; } = Task.CompletedTask;

    /// <summary>Whether a find is being dug up that hasn't been counted yet.</summary>
    public bool IsDigging { get; private set; }

    public Button CloseButton => _endPanel.CloseButton;

    private PlayerPanel? Panel => _stage.Find<PlayerPanel>();

    /// <summary>Begins a raid, with a pit at each place that the village has for one.</summary>
    public IReadOnlyList<RaidPitView> Init(RaidEnemyVillage village, VillageView view)
    {
        _pictures.Load("raid").Forget();
        _pictures.Load("fx").Forget();
        var enemy = _enemy.Value;
        _enemyView.UpdateEnemyUI(enemy, enemy.Coin.CurrentValue * village.Multiplier);
        _triesCounter.Fill(village.AvailableDigs);
        (_triesCounter.Alpha, IsDigging) = (1, false);
        _haul.Clear();
        _endPanel.Hide();
        _endCongrat.DestroyChildren();
        _party.Stop();
        _farParty = view.Sky.Add(new Party { Place = (0, 900, 1080, 1080), Rotation = 180 });
        _pitsRoot.DestroyChildren();
        return
        [
            .. view.PitWorldTransforms.Select((place, id) => _pitsRoot.Add(new RaidPitView(id)
            {
                Anchor = place.Anchor, Position = place.Position, Size = place.Size, Room = MathF.Min(place.X, Stage.Width - place.X),
            })),
        ];
    }

    /// <summary>Keeps the balance on the counter as it is until the coins arrive.</summary>
    public void AwaitCoins()
    {
        _awaited++;
        Panel?.AwaitCoins();
    }

    /// <summary>Digs a pit up; done when the player has seen what was in it.</summary>
    public async Task ShowDigging(RaidPitView pit, DigFind find, bool quick)
    {
        IsDigging = true;
        pit.ShowsHand = false;
        pit.MoveToTop();
        if (find.IsEmpty && !quick)
        {
            ShowNoCoins(pit);
        }

        await pit.Dig(find, quick);
        if (!find.IsEmpty && !quick)
        {
            // What the pit before was lacking may still stand over it.
            _ = _noCoinsPopup.FadeTo(0, CardFades).OwnedBy(_noCoinsPopup);
        }

        if (find.Coins > 0 && !quick)
        {
            _audioManager.PlaySound(Sounds.CoinsFountain);
            await pit.ShowCoins(find.Coins);
            await Carry(pit, find);
            return;
        }

        Count(find);
    }

    /// <summary>Brings the player's pet to a pit, where it digs: behind that pit, and in front of all others.</summary>
    public RaidPetView ShowPet(RaidPitView pit)
    {
        // Near the left edge there is room on the other side only.
        bool isMirrored = pit.X + PetBesidePit.X < RaidPetView.PetSize / 2;
        var beside = isMirrored ? PetBesidePit with { X = -PetBesidePit.X } : PetBesidePit;
        pit.MoveToTop();
        var pet = _pitsRoot.Insert(_pitsRoot.Children.Count - 1, new RaidPetView
        {
            Anchor = pit.Anchor, Position = pit.Position + beside, IsMirrored = isMirrored,
        });
        pet.Init();
        pet.Action(null);
        pet.Show();
        return pet;
    }

    /// <summary>Tells how many coins were dug up, with the pet's in a sum of their own.</summary>
    public void ShowEndPanel(long found, long additional, bool isPerfect)
    {
        string clear = StringFormatHelper.ConvertValueToThousedFormat(found - additional),
            extra = additional > 0 ? $"(+{StringFormatHelper.ConvertValueToThousedFormat(additional)})" : "";
        _endPanel.Text.SetKey(Texts.RaidEndText, new Markup($"<color=#FFFF00>{clear}</color> {extra}"), _enemyView.EnemyName);
        _endPanel.Show();
        foreach (var done in (ReadOnlySpan<Node>)[_enemyView, _haul, _triesCounter])
        {
            done.FadeTo(0, CardFades, from: 1).OwnedBy(this);
        }

        if (isPerfect)
        {
            EnableEndCongrat();
            Motions.Wait(PartyStarts, Celebrate).OwnedBy(this);
        }
    }

    public void Dispose()
    {
        _awaited = Math.Min(_awaited, 1);
        ShowBalance();
        _noCoinsSequence?.Complete();
        _party.Stop();
        _pitsRoot.DestroyChildren();
    }

    // The counters start with the first coin. The task completes when they have stopped.
    private Task Carry(RaidPitView pit, DigFind find)
    {
        TaskCompletionSource counted = new();
        bool isFirst = true;
        _coins.Fly(FlyingCoins, pit.ToWindow(default), _haul.Icon, _ =>
        {
            if (isFirst)
            {
                isFirst = false;
                Count(find);
                Motions.Wait(Counting.Time, counted.SetResult).OwnedBy(this);
            }
        });
        return counted.Task;
    }

    private void Count(DigFind find)
    {
        _triesCounter.Show(find.DigsLeft);
        if (find.Coins > 0)
        {
            _haul.Take(find.Coins);
            ShowBalance();
        }

        IsDigging = false;
    }

    private void ShowBalance()
    {
        if (_awaited > 0 && --_awaited == 0)
        {
            Panel?.ShowCoins();
        }
    }

    // Nobody waits for it: the next pit can be dug up meanwhile.
    private void ShowNoCoins(RaidPitView pit)
    {
        _noCoinsSequence?.Kill();
        (_noCoinsPopup.Scale, _noCoinsPopup.Alpha) = (0, 1);
        var place = FromWindow(pit.ToWindow(default));
        float room = (Stage.Width / 2) - _noCoinsPopup.Width;
        TaskCompletionSource told = new();
        EmptyPitTold = told.Task;
        _noCoinsPopup.Position = new Vector2(Math.Clamp(place.X, -room, room), place.Y + NoCoinsOverPit);
        _noCoinsSequence = Motions.Sequence()
            .Wait(1)
            .Append(_noCoinsPopup.ScaleTo(2, 0.5f, from: 0))
            .Call(() => told.TrySetResult())
            .Wait(0.5f)
            .Append(_noCoinsPopup.ScaleTo(0, 0.5f, from: 2))
            .OwnedBy(this);
    }

    private void EnableEndCongrat()
    {
        _endCongrat.Add(new Headline(Figures.RaidTriumph, Texts.RaidPerfectTitle, fontSize: 90, width: 604) { Anchor = Anchor.Stretch });
        _endCongrat.ScaleTo(1, TitleTime, from: 0).OwnedBy(this);
    }

    private void Celebrate()
    {
        _party.Fall(0.9f, PartyEnds - PartyStarts - 0.9f);
        _farParty?.Fall(1.3f, PartyEnds - PartyStarts - 1.3f);
    }
}
