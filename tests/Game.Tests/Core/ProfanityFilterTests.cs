/// <summary>
/// Tests the name filter from both sides: disguised banned words must be found, and ordinary names
/// that merely resemble them must pass. A change to the word list or the matching has to satisfy
/// both tests, since a stricter rule easily catches real names.
/// </summary>
public class ProfanityFilterTests : GameTestBase
{
    /// <summary>
    /// xUnit creates the class anew for each case, so the filter is initialised before every single
    /// name.
    /// </summary>
    public ProfanityFilterTests() => ProfanityFilter.Instance.Init();

    /// <summary>
    /// The refused cases cover capitals, punctuation, separators between letters, digits in place
    /// of letters and trailing digits. The accepted ones contain a banned run of letters only
    /// inside a longer word, or nothing but spaces.
    /// </summary>
    [Theory]
    [InlineData("   ", false)]
    [InlineData("Cassandra", false)]
    [InlineData("scunthorpe ", false)]
    [InlineData("you, ASS!", true)]
    [InlineData("b.u.l_l-s h i t", true)]
    [InlineData("5h!tty", true)]
    [InlineData("holy sh1t", true)]
    [InlineData("fuckface", true)]
    [InlineData("m0th3rfuck3r", true)]
    [InlineData("ba3tard", true)]
    [InlineData("hijo de puta", true)]
    [InlineData("coglione77", true)]
    public void Names_are_refused_only_for_banned_words(string name, bool refused) =>
        Assert.Equal(refused, ProfanityFilter.Instance.ContainsProfanity(name));

    [Theory]
    [InlineData("Marschall, Kutschera, Schreibtischlampe, Ludmilla, Lulu, Hoekstra, Fickert, Van der Slett")]
    [InlineData("Sukiennik, Kutasiewicz, Cipriani, Dupont, Kokoschka, Kundera, Picasso, Šuk, Pedálek, Sukarno")]
    [InlineData("Véronique Renard, Dominique, Pascal, Jean-Luc, Constance, Titouan, Monique R.")]
    [InlineData("Mari Conchi, Vergara, Gato Negro, Inmaculada, María José, Disputa, Ana Lucía")]
    [InlineData("Claudio Canepa, Assunta, Pasquale, Figaro, Ragazzo, Niccolò, Giovanni Verga")]
    [InlineData("Rodolfo Di Donato, Conceição, João, Unicórnio, Enviado, Ana Luíza, Golfo da Serra")]
    [InlineData("Yamashita, Hiroshi Tanaka, Yoshito, Akshita, Elisa Lopez, Ewan Kerr, Antje Bachmann")]
    [InlineData("ミニガーデン, ファックス係, プレイプラン, まんまる子, サセックス, よしねこ, しんのすけ, パチンコ玉")]
    [InlineData("강 간호사, 시발점, 해보지마, 하나치킨, 깜둥이, 김창녕, 지호야 동생, 김보지훈")]
    [InlineData("做愛吃的菜, 這支那支, 港口交通, 王小明, 破麻袋, 出口交给我, 操场上的猫, 贱贱的小狗")]
    public void Usual_names_of_many_countries_are_not_refused(string names) =>
        Assert.DoesNotContain(names.Split(", "), ProfanityFilter.Instance.ContainsProfanity);
}
