// The first pages show the night sky; so does the window until their code has come.
if (/^$|fanye|tabbar\/home/.test(location.hash)) document.documentElement.classList.add('night')
